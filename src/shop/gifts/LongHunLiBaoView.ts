import { Pay, priceOf } from '../../activities/offers/pay'
import { canPay, purchase } from '../../activities/offers/purchase'
import { ActivityPage } from '../../activities/pages/ActivityPage'
import { RewardCell } from '../../activities/pages/RewardRow'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { SubActiveRow } from '../../activities/tables'
import { ACTIVE_STATUS, COLOR_CONST, POP_CHECK_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const { GREEN, RED } = COLOR_CONST
/** An id that no activity has, for the time before the page knows its own. */
const NO_ACTIVITY = '-'
/** The name of the currency. The bag isn't sold for real money. */
const unitOf = (kind: Pay): string => (kind === Pay.CHARMS ? '灵符' : '元宝')

/** The page of a gift bag at a reduced price, with a daily limit. The rewards for buying many are on another page. */
export default class LongHunLiBaoView extends ActivityPage {
  readonly common = this.label('common')
  readonly content = this.list('content', RewardCell)
  readonly oldLab = this.label('oldLab')
  readonly newLab = this.label('newLab')
  readonly buyBtn = this.button('buyBtn', () => this.#buy())
  readonly txtBuyDayTimes = this.rich('txtBuyDayTimes')
  readonly total = this.label('total')
  readonly txtBuyCount = this.label('txtBuyCount')
  /** The number of bags bought so far, as the rewards count them. */
  #boughtInAll = 0

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    // the player's money may have changed
    events.addEvent(EventType.ATTR_CHANGE, () => this.updateRed())
    events.addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }
  /** Also requests the state of the activity that rewards the number of purchases. */
  override requestRes(): void {
    super.requestRes()
    const { giftToFuli } = this.data ?? {}
    if (!giftToFuli) return
    ActiveManager.instance.sendMsg(giftToFuli, (_, reply, result) => {
      if (result !== 0 || !reply) return
      ActiveManager.instance.saveRewardStates(giftToFuli, reply)
      this.#boughtInAll = Number(reply.count)
      this.updateRed()
    })
  }

  protected drawRows([bag]: readonly SubActiveRow[]): void {
    this.common.text = this.data?.txts ?? ''
    if (!bag) return
    const price = priceOf(bag)
    const [currency, amount] = price
    const unit = unitOf(currency)
    // the column has three values: the currency, the price and the former price
    const oldPrice = bag.conditionMagicPars?.[0]?.[2]
    this.content.data = bag.awardMagicPars ?? []
    this.oldLab.text = oldPrice === undefined ? '' : `原价:${oldPrice}${unit}`
    this.newLab.text = `现价:${amount}${unit}`
    const isPaid = canPay(price)
    this.newLab.color = isPaid ? GREEN : RED

    const dailyLimit = bag.personDayCount ?? 0
    const boughtToday = ActiveManager.instance.getSubActiveData(bag.pid, bag.id)?.count ?? 0
    const isBought = this.statusOf(bag) === Active_HasGet
    this.txtBuyDayTimes.text = dailyLimit
      ? `每日限购：${HtmlUtils.setColor(`${boughtToday}/${dailyLimit}次`, boughtToday < dailyLimit ? GREEN : RED)}`
      : ''
    this.buyBtn.interactable = !isBought
    this.buyBtn.mark('news', isPaid && !isBought && boughtToday < dailyLimit)
    this.#drawNextReward()
  }

  /** Shows how many more bags the next reward needs; nothing once all rewards were claimed. */
  #drawNextReward(): void {
    const rewards = ActiveConfigManager.getOpenSvrSubActive(this.data?.giftToFuli ?? NO_ACTIVITY)
    const next = rewards.find(row => this.statusOf(row) === Active_NotGet)
    const isDue = rewards.some(row => this.statusOf(row) === Active_CanGet)
    const target = Number(next?.conditionMagicPars?.[0]?.[0] ?? 0)
    const missing = isDue ? 0 : target - this.#boughtInAll
    const isShown = isDue || next !== undefined
    this.total.text = isShown ? `累计购买达到${this.#boughtInAll}次，` : ''
    this.txtBuyCount.text = isShown ? `再购买${missing}次可领取奖励` : ''
    this.txtBuyCount.color = isDue ? GREEN : RED
  }

  #buy(): void {
    const [bag] = ActiveConfigManager.getOpenSvrSubActive(this.data?.id ?? NO_ACTIVITY)
    if (!bag) return
    purchase({
      price: priceOf(bag),
      from: { id: bag.pid, subid: bag.id },
      check: POP_CHECK_CONST.KAIFUHUODONG_BUYGIFT,
      order: () => ActiveManager.instance.sendMsgReward(bag.pid, bag.id, () => this.requestRes()),
    })
  }
}
