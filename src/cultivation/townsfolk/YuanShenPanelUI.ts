import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { primalSpirit } from './tracks'

/** The window of the primal spirit (元神): its current ring and the next one. */
export default class YuanShenPanel extends UIPanel {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)
  readonly btnRings = this.button('btnRings', () => UIManager.instance?.showPanel(PANEL_ID.RingPanel))

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: primalSpirit,
      request: level => ({ lv: level + 1 }),
      words: level => ({
        name: '元神',
        level: level ? `${level}${LEVLE_FORMAT.JI}` : '',
        step: level ? '凝炼' : '激活',
      }),
      // every fourth ring is followed by one of a higher quality
      isNewTier: level => level % 4 === 1 && level > 1,
      afterDraw: level => {
        const { equip = '', desc = '' } = DataManager.getData('YuanShenCfg', Math.max(1, level)) ?? {}
        const name = DataManager.getData('EquipCfg', equip)?.name ?? ''
        this.emblem.show({ name, icon: 'ring', color: level ? '#9fe8d8' : '#6d7a78', words: desc })
      },
    })
  }
  override draw(): void {
    this.box.draw()
  }
}
