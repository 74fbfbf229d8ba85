import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { calendarDay, cartPrice, SIGN } from './rules'
import type { SignRow } from './tables'

type SignState = Message<'OpenActivityPanelResponse'>['list'][number]
/** The `type` of the rows in `NewYearSignCfg` for a day. Other rows are rewards for a number of lit lanterns. */
export const DAY_ROW = 1

/** The player's calendar and shopping cart of the new year. The cart is lost when he signs out. */
export class NewYearManager {
  static #instance: NewYearManager | null = null
  static get instance(): NewYearManager {
    return (NewYearManager.#instance ??= new NewYearManager())
  }
  static destroyInstance(): void {
    NewYearManager.#instance = null
  }

  // ---- the cart ----

  /** The ids of the goods in the cart. An id is listed once for each piece. */
  curCartList: string[] = []

  /** The number of pieces in the cart. */
  getCartInfoById(id: string): number {
    return this.curCartList.filter(other => other === id).length
  }
  updateCart(id: string, change: 'add' | 'del'): void {
    if (change === 'add') this.curCartList.push(id)
    else if (this.curCartList.includes(id)) this.curCartList.splice(this.curCartList.indexOf(id), 1)
  }
  /** The discount factor, the full price and the price to pay. */
  getCartPrice(): ReturnType<typeof cartPrice> {
    return cartPrice(this.curCartList.map(id => DataManager.getData('NYCartCfg', id)?.gold ?? 0))
  }
  /**
   * Buys the cart. It is emptied at once, and the goods come back if the server refuses. If the answer is lost, the
   * number of bought goods shows whether the cart was sold: `bought` has these numbers from before the purchase.
   */
  payCart(activity: string, bought: Readonly<Record<string, number>>): void {
    const goods = this.curCartList
    this.curCartList = []
    const finish = (isSold: boolean) => {
      if (!isSold) this.curCartList = [...goods, ...this.curCartList]
      EventUtils.instance.emit('NEWYEAR_CART_PAID')
    }
    NetAPI.sendMsgCallBack(ProtoId.C_272, { id: activity, goods }, (_reply, result) => {
      if (result !== NetAPI.LOST) return finish(result === 0)
      // the server sells all goods or none, so the first ones tell
      const [first = ''] = goods
      ActiveManager.instance.sendMsg(activity, (_, state) => {
        const count = state?.list.find(({ id }) => id === first)?.count ?? 0
        finish(count > (bought[first] ?? 0))
      })
    })
  }

  // ---- the calendar ----

  readonly #signs = new Map<string, SignState>()

  get #days(): SignRow[] {
    return rows('NewYearSignCfg').filter(({ type }) => type === DAY_ROW)
  }
  /** Today's day of the calendar, from 1; 0 without the festival. */
  getSignCurDay(): number {
    const run = ActiveManager.instance.operationActivitys.find(({ activityId }) => activityId === SIGN)
    return run ? calendarDay(run.endTime, this.getLastDay(), ServerTimeUtils.svrCurTime) : 0
  }
  getLastDay(): number {
    return Math.max(0, ...this.#days.map(({ day = 0 }) => day))
  }
  getSignCfgByDay(day: number): SignRow | undefined {
    return this.#days.find(row => row.day === day)
  }
  updateSignInfo(list: readonly SignState[]): void {
    for (const state of list) this.#signs.set(state.id, state)
  }
  getSignInfoById(id: string): SignState | undefined {
    return this.#signs.get(id)
  }
  /** The rewards for a number of lit lanterns. */
  getSpecialRewardCfg(): SignRow[] {
    return rows('NewYearSignCfg').filter(({ type }) => type !== DAY_ROW)
  }
  /**
   * The number of lit lanterns, also if days were missed in between. While the state of a lantern is unknown it counts
   * as dark, so that no reward seems to be reached too early.
   */
  sustainSignDays(): number {
    return this.#days.filter(({ id }) => (this.#signs.get(id)?.status ?? 0) !== ACTIVE_STATUS.Active_NotGet)
      .length
  }
  /** The first missed day; an empty text if there is none. */
  canAnewDayCfg(): SignRow | '' {
    const today = this.getSignCurDay()
    const isMissed = ({ id, day = 0 }: SignRow) =>
      day < today && this.#signs.get(id)?.status === ACTIVE_STATUS.Active_NotGet
    return this.#days.find(isMissed) ?? ''
  }
}
