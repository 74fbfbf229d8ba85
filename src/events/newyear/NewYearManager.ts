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
const DAY_ROW = 1

/** The player's calendar and shopping cart of the new year, for as long as the login lasts. */
export class NewYearManager {
  static #instance: NewYearManager | null = null
  static get instance(): NewYearManager {
    return (NewYearManager.#instance ??= new NewYearManager())
  }
  static destroyInstance(): void {
    NewYearManager.#instance = null
  }

  // ---- the cart ----

  /** Ids of goods, each as often as it is in the cart. */
  curCartList: string[] = []

  getCartInfoById(id: string): number {
    return this.curCartList.filter(one => one === id).length
  }
  updateCart(id: string, change: 'add' | 'del'): void {
    if (change === 'add') this.curCartList.push(id)
    else if (this.curCartList.includes(id)) this.curCartList.splice(this.curCartList.indexOf(id), 1)
  }
  getCartPrice(): ReturnType<typeof cartPrice> {
    return cartPrice(this.curCartList.map(id => DataManager.getData('NYCartCfg', id)?.gold ?? 0))
  }
  /**
   * What is being paid leaves the cart, and comes back if it wasn't sold, which is done with all of it or with none.
   * `bought` is how often the player had bought each before.
   */
  payCart(activity: string, bought: Readonly<Record<string, number>>): void {
    const goods = this.curCartList
    this.curCartList = []
    const end = (isSold: boolean) => {
      if (!isSold) this.curCartList = [...goods, ...this.curCartList]
      EventUtils.instance.emit('NEWYEAR_CART_PAID')
    }
    NetAPI.sendMsgCallBack(ProtoId.C_272, { id: activity, goods }, (_reply, result) => {
      if (result !== NetAPI.LOST) return end(result === 0)
      const [one = ''] = goods
      ActiveManager.instance.sendMsg(activity, (_, state) => {
        const count = state?.list.find(({ id }) => id === one)?.count ?? 0
        end(count > (bought[one] ?? 0))
      })
    })
  }

  // ---- the calendar ----

  readonly #signs = new Map<string, SignState>()

  get #days(): SignRow[] {
    return rows('NewYearSignCfg').filter(({ type }) => type === DAY_ROW)
  }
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
  /** What the number of lanterns brings. */
  getSpecialRewardCfg(): SignRow[] {
    return rows('NewYearSignCfg').filter(({ type }) => type !== DAY_ROW)
  }
  /** All that are lit; a missed day doesn't take the others away. */
  sustainSignDays(): number {
    return this.#days.filter(({ id }) => (this.#signs.get(id)?.status ?? 0) !== ACTIVE_STATUS.Active_NotGet)
      .length
  }
  /** The first day that was missed. */
  canAnewDayCfg(): SignRow | '' {
    const today = this.getSignCurDay()
    const isMissed = ({ id, day = 0 }: SignRow) =>
      day < today && this.#signs.get(id)?.status === ACTIVE_STATUS.Active_NotGet
    return this.#days.find(isMissed) ?? ''
  }
}
