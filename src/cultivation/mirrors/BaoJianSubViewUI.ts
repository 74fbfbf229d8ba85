import { LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { levelOf } from '../growth/growing'
import MirrorFace from './MirrorFace'
import {
  checkBaoJianCanUpById,
  fifltShowBaoJianData,
  getBaoJianIsMaxLv,
  Summary,
  totalLevel,
} from './mirrors'
import type { MirrorRow } from './tables'
import { mirror } from './track'

class MirrorCard extends Row<MirrorRow> {
  readonly face = this.part('face', MirrorFace)
  readonly txt_lv = this.digits('txt_lv')
  readonly btn_up = this.button('btn_up', () =>
    UIManager.instance?.showPanel(PANEL_ID.BaoJianUpgradePanel, { id: this.data.id }),
  )

  show(data: MirrorRow): void {
    const lv = levelOf(mirror, data.id)
    this.face.show(data)
    this.txt_lv.text = `${lv}${LEVLE_FORMAT.JI}`
    if (lv >= getBaoJianIsMaxLv(data.id)) this.btn_up.text = '查看'
    else this.btn_up.text = lv ? '升级' : '激活'
    this.mark('news', checkBaoJianCanUpById(data.id))
  }
}

/** The page with all mirrors and their levels. */
export default class BaoJianSubView extends UIBase {
  readonly mirrors = this.list('list', MirrorCard)
  readonly txt_all = this.label('txt_all')
  readonly btn_sum = this.button('btn_sum', () => this.#openSummary(Summary.ATTRIBUTES))
  readonly btn_suit = this.button('btn_suit', () => this.#openSummary(Summary.SET_BONUS))

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.BAOJIAN_LEVEL_CHANGE, () => this.#drawLevels())
    events.addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.#drawLevels())
  }
  override draw(): void {
    this.mirrors.data = fifltShowBaoJianData().flat()
    this.#drawLevels()
  }
  #drawLevels(): void {
    this.mirrors.updateAll()
    this.txt_all.text = totalLevel()
  }
  #openSummary(type: Summary): void {
    UIManager.instance?.showPanel(PANEL_ID.BaoJianSultPanel, { type })
  }
}
