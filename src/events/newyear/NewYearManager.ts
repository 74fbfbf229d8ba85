import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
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
  /** What is being paid has left the cart: if the answer gets lost, nobody pays for it again. */
  #paying: readonly string[] = []
  payCart(activity: string): void {
    this.#paying = this.curCartList
    this.curCartList = []
    NetAPI.sendMsg(ProtoId.C_272, { id: activity, goods: this.#paying })
  }
  onPaid(result: number): void {
    if (result !== 0) this.curCartList = [...this.#paying, ...this.curCartList]
    this.#paying = []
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
