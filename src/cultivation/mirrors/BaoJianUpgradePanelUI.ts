import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { costText } from '../../ui/costs/costText'
import { UIPanel } from '../../ui/panels/UIPanel'
import GrowthBox from '../growth/GrowthBox'
import { levelOf } from '../growth/growing'
import MirrorFace from './MirrorFace'
import { getBaoJianCfgByLevel, totalLevel } from './mirrors'
import { mirror } from './track'

/** The window that raises a single mirror. */
export default class BaoJianUpgradePanel extends UIPanel {
  readonly face = this.part('face', MirrorFace)
  readonly txt_need = this.rich('txt_need')
  readonly box = this.part('box', GrowthBox)
  #id = ''

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: mirror,
      branch: () => this.#id,
      request: () => ({ id: this.#id }),
      words: level => ({
        name: DataManager.getData('BaoJianTypeCfg', this.#id)?.name ?? '',
        level: `${level}${LEVLE_FORMAT.JI}`,
        step: level ? '升 级' : '激 活',
      }),
      isNewTier: () => false,
    })
    EventProxy.create(this.node).addEvent(EventType.BAOJIAN_LEVEL_CHANGE, () => this.#showNeed())
  }
  override refresh(params?: { id?: string } | null): void {
    this.#id = String(params?.id ?? this.#id)
    super.refresh()
  }
  override draw(): void {
    const row = DataManager.getData('BaoJianTypeCfg', this.#id)
    if (row) this.face.show(row)
    this.box.draw()
    this.#showNeed()
  }

  /** Shows the total level of all mirrors that the next level needs. */
  #showNeed(): void {
    const { needAllLv = 0, needItem } = getBaoJianCfgByLevel(this.#id, levelOf(mirror, this.#id)) ?? {}
    this.txt_need.node.active = needAllLv > 0 && needItem !== undefined
    this.txt_need.text = `宝鉴总等级<br/>${costText(totalLevel(), needAllLv)}`
  }
}
