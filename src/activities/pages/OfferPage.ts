import { ACTIVE_STATUS, POP_CHECK_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { includesMoney } from '../../core/purse'
import { checkShowConditions } from '../checks/visibility'
import { BONUS, priceOf } from '../offers/pay'
import { purchase } from '../offers/purchase'
import { ActiveManager } from '../state/ActiveManager'
import type { SubActiveRow } from '../tables'
import { ActivityPage, type PageParams } from './ActivityPage'
import type { Milestone } from './Milestones'
import OfferRow, { type Offer } from './OfferRow'

const { Active_HasGet } = ACTIVE_STATUS

/**
 * A page with items for sale: for real money, charms or coins, each with its limit. Some pages also have bonuses, which
 * are rewards for a number of purchases: they override `drawBonuses`. The HTML of subclasses has a list "giftList" of
 * `activities/OfferRow`.
 */
export abstract class OfferPage extends ActivityPage {
  readonly giftList = this.list('giftList', OfferRow)

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (includesMoney(changes)) this.updateRed()
    })
  }
  override refresh(params?: PageParams | null): void {
    super.refresh(params)
    this.giftList.scrollTo(0)
  }

  /** The player's progress toward the bonuses: the number of his purchases, or his points. */
  get bonusProgress(): number {
    return Number(this.count)
  }

  /** The progress toward the bonuses that one purchase of a row gives. */
  protected progressPerPurchase(_row: SubActiveRow): number {
    return 1
  }

  /** How often the player has bought a row. */
  protected countOf({ pid, id }: SubActiveRow): number {
    return ActiveManager.instance.getSubActiveData(pid, id)?.count ?? 0
  }
  /**
   * How often the player can buy a row, by the server's message or by its columns; null without a limit. The column
   * `receiveCount` is a limit for all players together, which no offer has at present.
   */
  protected limitOf(row: SubActiveRow): number | null {
    const serverLimit = ActiveManager.instance.getSubActiveData(row.pid, row.id)?.totalCount
    return serverLimit || row.receiveCount || row.personCount || row.personDayCount || null
  }

  protected override isShown(row: SubActiveRow): boolean {
    const { showCondition, showConditions, showConditionsPars } = row
    // `showCondition` is checked by all pages; `showConditions` only count for rows without it
    if (!super.isShown(row)) return false
    if (showCondition || !showConditions) return true
    return checkShowConditions(showConditions, showConditionsPars)
  }
  protected drawRows(rows: readonly SubActiveRow[]): void {
    const isBonus = ({ conditionMagic }: SubActiveRow) => conditionMagic === BONUS
    this.giftList.data = rows.filter(row => !isBonus(row)).map(row => this.offerOf(row))
    this.drawBonuses(rows.filter(isBonus))
  }
  /** Shows the rewards for a number of purchases. */
  protected drawBonuses(_rows: readonly SubActiveRow[]): void {}
  /** The bonus as an entry of `Milestones`. */
  protected milestoneOf(row: SubActiveRow): Milestone {
    const target = Number(row.conditionMagicPars?.[0]?.[0] ?? 0)
    const [reward] = row.awardMagicPars ?? []
    return { target, text: `${target}次`, reward, status: this.statusOf(row), claim: () => this.claim(row) }
  }

  protected offerOf(row: SubActiveRow): Offer {
    const limit = this.limitOf(row)
    return {
      row,
      price: priceOf(row),
      status: this.statusOf(row),
      limit: limit === null ? null : [limit - this.countOf(row), limit],
      goods: row.awardMagicPars,
      buy: () => this.buy(row),
    }
  }

  buy(row: SubActiveRow): void {
    if (this.statusOf(row) === Active_HasGet) return
    purchase({
      price: priceOf(row),
      from: { id: row.pid, subid: row.id },
      check: POP_CHECK_CONST.KAIFUHUODONG_BUYGIFT,
      order: () =>
        ActiveManager.instance.sendMsgReward(row.pid, row.id, (_, _reply, result) => {
          if (result === 0) this.onBought(row)
          // a refused purchase was sold out or over: the player sees the error text, and the page the new state
          else this.requestRes()
        }),
    })
  }
  /** Updates the page after a purchase for charms or coins. After a payment in real money it asks the server. */
  protected onBought(row: SubActiveRow): void {
    const { pid, id } = row
    const manager = ActiveManager.instance
    const count = this.countOf(row) + 1
    this.count = String(this.bonusProgress + this.progressPerPurchase(row))
    const limit = this.limitOf(row)
    manager.updateSubActiveCount(pid, id, count, limit)
    if (count === limit)
      manager.updateSubActiveStatus(pid, id, Active_HasGet, { notifies: true, count, totalCount: limit })
    this.updateRed()
  }
}
