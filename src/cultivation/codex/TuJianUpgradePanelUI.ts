import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { NetAPI } from '../../core/net/NetAPI'
import AttrTwoComp from '../../ui/costs/AttrTwoComp'
import GoodsCostComp from '../../ui/costs/GoodsCostComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import CardFace from './CardFace'
import { TuJianManager } from './TuJianManager'

/** The window that raises a card: its attributes now and at the next level, and the price. */
export default class TuJianUpgradePanel extends UIPanel {
  readonly face = this.part('face', CardFace)
  readonly attr_two = this.part('attr_two', AttrTwoComp)
  readonly price = this.child('price')
  readonly item_cost = this.part('price/item_cost', GoodsCostComp)
  readonly btn_up = this.button('btn_up', () => NetAPI.sendMsg(ProtoId.C_871, { id: this.#id }))
  #id = ''

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent('TU_JIAN_LV_CHANGE', () => this.draw())
  }
  override refresh(params?: { id?: string } | null): void {
    this.#id = String(params?.id ?? this.#id)
    super.refresh()
  }

  override draw(): void {
    const card = DataManager.getData('TuJianCfg', this.#id)
    if (!card) return
    this.face.show(card)
    const lv = TuJianManager.getTuJianDataById(this.#id)?.lv ?? 0
    const now = TuJianManager.levelRow(this.#id, lv)
    const next = TuJianManager.levelRow(this.#id, lv + 1)
    this.attr_two.init(now?.magics ?? [], now?.magicsPars ?? [], next?.magics, next?.magicsPars)
    this.price.active = next !== undefined
    this.btn_up.node.active = next !== undefined
    this.item_cost.init(next && now ? [[now.needItemId, now.needItemCount ?? 0]] : [])
  }
}
