import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import ItemCell from '../../items/cells/ItemCell'
import { RechargeManager } from '../../shop/recharge/RechargeManager'
import { UIBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { doubleLeft, isDoubled, offersOf, timesClaimed } from './offers'
import { DOUBLE, Kind, parseItems } from './rules'
import { inYuan } from './texts'

/** The page that sells the right to claim the red packet of each single piece twice. */
export default class DoubleView extends UIBase {
  readonly cells = [this.part('cell1', ItemCell), this.part('cell2', ItemCell)]
  readonly txtNow = this.label('txtNow')
  readonly buy = this.button('buy', () => RechargeManager.sendRechargeById(`${DOUBLE.recharge}`))
  readonly txtBuy = this.label('buy/Label')
  readonly time = this.part('time', TimerComp)

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_hongbao_double_status in changes && isDoubled()) this.#showOwned()
    })
  }

  override draw(): void {
    const product = DataManager.getData('RechargeCfg', DOUBLE.recharge)
    if (product) this.txtBuy.text = `${product.rmb}元激活`
    // the money that the player could claim at once with the right
    const claimedOnce = offersOf(Kind.SINGLE).filter(offer => timesClaimed(offer) === 1)
    this.txtNow.text = inYuan(claimedOnce.reduce((sum, { gold }) => sum + gold, 0))
    for (const [i, thing] of parseItems(DataManager.getGlobalPars('doubleReward')).entries())
      this.cells[i]?.init(thing, { showBinded: false })
    this.time.init({ text: '活动剩余：{0}', endText: '活动已结束', display: TimeDisplay.DISPLAY_D_OR_H })
    this.time.countDown(doubleLeft() * 1000)
    if (isDoubled()) this.#showOwned()
  }
  override preClose(): void {
    this.time.stop()
  }

  #showOwned(): void {
    this.buy.interactable = false
    this.txtBuy.text = '已激活'
    this.txtBuy.color = COLOR_CONST.GRAY
    this.time.stop()
    this.time.node.active = false
  }
}
