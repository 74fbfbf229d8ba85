import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import ItemCell from '../../items/cells/ItemCell'
import { UIPanel } from '../../ui/panels/UIPanel'
import GrowthBox from '../growth/GrowthBox'
import { primalSpirit } from './tracks'

/** The ring that the player's primal spirit has taken on, and the next one. */
export default class YuanShenPanel extends UIPanel {
  readonly cell = this.part('ring/cell', ItemCell)
  readonly txt_desc = this.label('ring/txt_desc')
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: primalSpirit,
      wish: level => ({ intValue: level + 1 }),
      words: level => ({
        name: nameOf(Math.max(1, level)),
        level: level ? `${level}${LEVLE_FORMAT.JI}` : '',
        step: level ? '凝炼' : '激活',
      }),
      drawn: level => this.#drawRing(Math.max(1, level)),
    })
  }
  override refresh(): void {
    this.box.draw()
  }
  #drawRing(level: number): void {
    const { equip = '', desc = '' } = DataManager.getData('YuanShenCfg', level) ?? {}
    this.cell.init({ id: equip, count: 1 })
    this.txt_desc.text = desc
  }
}

const nameOf = (level: number): string => {
  const { equip = '' } = DataManager.getData('YuanShenCfg', level) ?? {}
  return DataManager.getData('EquipCfg', equip)?.name ?? ''
}
