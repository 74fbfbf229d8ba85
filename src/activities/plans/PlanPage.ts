import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { rows } from '../../core/rowQueries'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIBase } from '../../ui/panels/UIBase'
import { KeptOrder } from '../../ui/widgets/KeptOrder'
import { BOUGHT } from '../checks/plans'
import type { PlanRow, PlanTierRow } from '../checks/tables'
import { canPay, priceText, purchase } from '../offers/purchase'
import ActivityHead from '../pages/ActivityHead'
import type { ActivityRow, PageParams } from '../pages/ActivityPage'
import { ActiveManager } from '../state/ActiveManager'
import type { Tier } from './PlanTier'
import type { PlanKind } from './planKinds'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
/** The code of the error text that says that the player has to buy the plan first. */
const NOT_BOUGHT = 'e_touzi5'

/** A tier with its state. */
export interface TierState {
  row: PlanTierRow
  /** An `ACTIVE_STATUS`. */
  status: number
}

/** The page of an investment plan (投资), which is bought once and pays back tier by tier. Subclasses draw the tiers. */
export abstract class PlanPage extends UIBase {
  protected abstract readonly kind: PlanKind
  /** Whether the button has a red dot while the player can pay the price. */
  protected readonly hasDot: boolean = true

  readonly head = this.part('head', ActivityHead)
  /** A hint before the purchase: the repayments don't only depend on the days that have passed. */
  readonly condition = this.child('condition')
  readonly btnBuy = this.button('btnBuy', () => this.#buy())
  /** The row of the plan among the activities, with its name and description. */
  data: ActivityRow | undefined
  /** The row of the plan with its price. */
  plan: PlanRow | undefined
  /** `BOUGHT` if the player has bought the plan. */
  tzstatus = 0
  /** The ids of the tiers in messages. `ActiveManager` has their statuses. */
  tierIds: readonly string[] = []
  readonly #keptOrder = new KeptOrder()
  /** Whether the plan is drawn again in the next frame. */
  #isStale = false

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    // both events are needed: when a second tier can be claimed, the status of the whole plan stays the same, and only
    // `ACTIVE_REWARD` reports it
    for (const change of [EventType.ACTIVE_STATUS_CHANGE, 'ACTIVE_REWARD'] as const)
      events.addEvent(change, () => {
        this.#isStale = true
      })
    events.addEvent(EventType.RECHARGE_SUCCESS, () => this.#askState(() => this.#updateDots()))
  }

  override refresh(params?: PageParams | null): void {
    this.#keptOrder.reset()
    if (params?.data && params.data !== this.data) {
      this.data = params.data
      this.#restoreState(params.data.id)
    }
    super.refresh()
  }
  /**
   * Shows the last known state until the server answers. A plan counts as bought if one of its tiers can be or has been
   * claimed.
   */
  #restoreState(plan: string): void {
    const tiers = rows(this.kind.tiers).filter(({ mainId }) => mainId === plan)
    this.tierIds = tiers.map(({ towId }) => towId)
    this.tzstatus = this.tierIds.some(tier => this.statusOf(tier) !== Active_NotGet) ? BOUGHT : 0
  }
  override draw(): void {
    if (!this.data) return
    this.plan = DataManager.getData(this.kind.plans, this.data.id)
    this.head.caption.text = '投资倒计时：'
    this.head.show({ ...this.data, ...(this.plan?.img && { activenameimg: this.plan.img }) })
    this.#drawPlan()
    this.#askState()
  }

  /** Requests the state of the plan, and draws it. */
  #askState(then?: () => void): void {
    const { id } = this.data ?? {}
    if (!id) return
    this.kind.askState(id, (_, state, result) => {
      if (result !== 0 || !state) return
      this.#saveState(id, state)
      then?.()
    })
  }
  #saveState(plan: string, { touziStatus, list }: Message<'TouZiPanelResp'>): void {
    for (const { id, status } of list) ActiveManager.instance.updateSubActiveStatus(plan, id, status)
    // the page may show another plan by now
    if (plan !== this.data?.id || !this.isValid) return
    this.tzstatus = touziStatus
    this.tierIds = list.map(({ id }) => id)
    this.#drawPlan()
  }

  override update(): void {
    if (this.#isStale) this.#drawPlan()
  }
  #drawPlan(): void {
    this.#isStale = false
    const { plan, data } = this
    if (!plan || !data) return
    const isBought = this.tzstatus === BOUGHT
    const price = [plan.consumeType, plan.consume] as const
    const timeToBuy = isBought ? 0 : this.kind.leftTime(data.id)
    this.head.countDown(timeToBuy > 0 ? timeToBuy : null)
    this.condition.active = Boolean(plan.cmd) && !isBought
    this.btnBuy.interactable = !isBought
    this.btnBuy.text = isBought ? '已投资' : priceText(price)
    this.btnBuy.mark('news', this.hasDot && !isBought && canPay(price))
    const tiers = this.tierIds.flatMap((id): TierState[] => {
      const row = DataManager.getData(this.kind.tiers, id)
      return row ? [{ row, status: this.statusOf(id) }] : []
    })
    const order = (tier: TierState) => this.#keptOrder.positionOf(tier.row.towId, firstPositionOf(tier))
    this.drawTiers(tiers.sort((a, b) => order(a) - order(b) || a.row.index - b.row.index))
  }
  /** Draws the tiers, of which the claimable ones come first. */
  protected abstract drawTiers(tiers: readonly TierState[]): void
  protected statusOf(tier: string): number {
    return ActiveManager.instance.getSubActiveStatus(this.data?.id ?? '', tier)
  }
  /** The data of the row that shows a tier, with the text about its condition and the rewards that the page shows. */
  protected tierOf({ row, status }: TierState, { text, rewards }: Pick<Tier, 'text' | 'rewards'>): Tier {
    return { text, rewards, status, isBought: this.tzstatus === BOUGHT, claim: () => this.claim(row.towId) }
  }

  #buy(): void {
    const { plan, data } = this
    if (!plan || !data || this.tzstatus === BOUGHT) return
    purchase({
      price: [plan.consumeType, plan.consume],
      from: { id: data.id, subid: '' },
      check: this.kind.check,
      // also updates the page if the purchase was refused
      order: () => this.kind.buy(data.id, () => this.#askState(() => this.#updateDots())),
    })
  }

  claim(tier: string): void {
    const { id } = this.data ?? {}
    if (!id) return
    if (this.tzstatus !== BOUGHT) MsgManager.showError(NOT_BOUGHT)
    else if (this.statusOf(tier) === Active_CanGet)
      this.kind.claim(id, tier, (_, _answer, result) => {
        if (result === 0) this.#onClaimed(id, tier)
        else this.#askState()
      })
  }
  #onClaimed(plan: string, tier: string): void {
    const manager = ActiveManager.instance
    manager.updateSubActiveStatus(plan, tier, Active_HasGet, { notifies: true })
    if (this.isValid) this.#drawPlan()
    // a plan that has paid everything back is no longer in the list of open ones
    if (this.tierIds.every(id => manager.getSubActiveStatus(plan, id) === Active_HasGet))
      this.kind.askOpenPlans()
    this.#updateDots()
  }
  /** Updates the red dots of the tab and of the button. Some tiers can be claimed right after the purchase. */
  #updateDots(): void {
    if (this.data && this.tzstatus === BOUGHT) ActiveManager.instance.updateActiveStatus(this.data.id)
    RedPointManager.getInstance().checkRedPointById(this.kind.dot)
  }
}

/**
 * The number by which tiers are sorted when the page opens: first the claimable ones, then those that aren't earned yet
 * (status 0), and last the claimed ones (status 2).
 */
const firstPositionOf = ({ status }: TierState): number =>
  status === Active_CanGet ? Number.NEGATIVE_INFINITY : status
