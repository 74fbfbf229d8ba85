import { NetAPI } from '../../core/net/NetAPI'
import ItemCell from '../../items/cells/ItemCell'
import NumberStepComp from '../../ui/costs/NumberStepComp'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PassPart } from './PassPart'
import { exchangeItem, surplusExp } from './passes'

/** The page on which the player exchanges experience beyond the last level for chests. */
export default class PassExchange extends PassPart {
  static override readonly className: string = 'PassExchange'

  readonly txtLevel = this.label('txtLevel')
  readonly lv = this.label('lv')
  readonly txtLeft = this.label('txtLeft')
  readonly left = this.label('left')
  readonly item = this.part('item', ItemCell)
  readonly txtGift = this.label('txtGift')
  readonly count = this.part('count', NumberStepComp)
  readonly cost = this.label('cost')
  readonly btnExchange = this.button('btnExchange', () => this.#exchange())
  readonly txtHint = this.label('txtHint')

  draw({ isNew } = { isNew: false }): void {
    const { pass } = this
    const state = pass.state()
    this.node.active = state !== null
    if (!state) return
    const { texts } = pass
    const { left, cost, gifts } = surplusExp(pass)
    this.txtLevel.text = texts.level
    this.lv.text = state.lv
    this.txtLeft.text = texts.left
    this.left.text = left
    this.txtGift.text = texts.gift
    this.txtHint.text = texts.hint
    this.item.init({ id: exchangeItem(), count: 1 }, { showBinded: false })
    this.count.regiserCallBack(count => {
      this.cost.text = `${cost * count}战令经验`
    })
    // a new state keeps the number that the player has chosen
    if (isNew) this.count.init(Math.max(1, gifts))
    else this.count.max = Math.max(1, gifts)
    this.btnExchange.mark('news', gifts > 0)
  }
  #exchange(): void {
    const { pass } = this
    if (surplusExp(pass).gifts > 0) NetAPI.sendMsg(pass.exchange, { count: this.count.value, id: pass.id })
    else MsgManager.showErrorText(pass.texts.refusal)
  }
}
