import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_IDS, ACTIVE_STATUS, Active_Type } from '../../config/enums'
import type { Command } from '../../core/CmdUtils'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { TaskManager } from '../../tasks/records/TaskManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import type { GameActivityRow, OpenSvrActiveRow, OperaActiveRow } from '../tables'
import { ActiveConfigManager, serverAge } from './ActiveConfigManager'
import { ActiveTimes, type ActivityInfo, now, rowOf } from './ActiveTimes'
import { OWN } from './own'
import { windowOf } from './windows'

declare module '../../core/events' {
  interface Events {
    /** The server has told which activities run: all of them, or one more. */
    ACTIVE_LISTED: []
    /** After the login and after a broken line: offers and activities are asked for anew. */
    ACTIVE_REFRESH: []
    /** An activity of this group has begun. */
    ACTIVE_CHANGE: [group: string]
    ACTIVE_TIMEOVER: [over: { id: string }]
    ACTIVE_UPDATE_PANEL: []
  }
}

/** How the player stands with one reward. */
interface SubActiveState {
  /** An `ACTIVE_STATUS`; absent while only its count is known. */
  status?: number
  /** How often it was bought, or how far the player has come. */
  count?: number | undefined
  /** The limit, where it isn't that of the row. */
  totalCount?: number | undefined
}

/** How the player stands with an activity. */
interface ActiveRecord {
  /** When a scheduled game ends; -1 for everything else. */
  endTime: number
  /** An `ACTIVE_STATUS` over all its rewards; -1 while nobody knows. */
  status: number
  data?: GameActivityRow | OpenSvrActiveRow | OperaActiveRow | undefined
  /** Its group, and the group of that. */
  hdId?: string | undefined
  parentHdId?: string | undefined
  subActive?: Map<string, SubActiveState>
  // of the sponsorship of the day
  count?: number
  counter?: number
  dayCount?: number
}

type Callback<A, M> = (arg: A, answer?: M, result?: number) => void

const WISHES = 'yy_qifl'
const GOAL_DAYS = 7
const bus = EventUtils.instance

/** Every day these begin anew, or end. */
const daily = [
  ...['kf_djjj', 'kf_kfth', 'kf_dljj', 'kf_dlth', 'kf_qhjj', 'kf_qhth', 'kf_hdjj', 'kf_hdth', 'kf_jljj'],
  ...['kf_jlth', 'kf_fzjj', 'kf_fzth', 'kf_bsjj', 'kf_bsth', 'kf_cbjj', 'kf_cbth', 'kf_sbth', 'kf_xffl'],
  ...['kf_hsfl', 'hf_kuanghuan', 'hf_chongzhi', 'hf_zhanling', 'hf_libao', 'hf_zhigou', 'hf_zp'],
  ...['hf_shangcheng', 'kf_zbsb'],
]

/** All activities as the server has told them: which run, until when, and what there is to claim. It decides nothing. */
export class ActiveManager extends ActiveTimes {
  static #instance: ActiveManager | null = null
  static get instance(): ActiveManager {
    return (ActiveManager.#instance ??= new ActiveManager())
  }
  static destroyInstance(): void {
    ActiveManager.#instance = null
  }

  /** In the order in which they were first heard of. */
  readonly datas = new Map<string, ActiveRecord>()
  /** Single activities that the server switches on and off. */
  readonly serverActiveStatus = new Map<string, number>()
  /** Activities whose rewards were asked for today, for the red dots. */
  readonly isNetActive = new Set<string>()
  /** The investment plans on offer; whoever has their pages keeps them here. */
  hhytouziIsShow: readonly string[] | null = null
  /** The stages of the tower's fund that were bought. */
  tongTianTaIsBuy: readonly string[] = []

  // ---- records ----

  createActive(id: string): ActiveRecord {
    const known = this.datas.get(id)
    if (known) return known
    const record: ActiveRecord = { endTime: -1, status: -1 }
    this.datas.set(id, record)
    record.data = ActiveConfigManager.getGameActivityById(id)
    if (record.data) return record
    for (const find of [ActiveConfigManager.getOpenSvrActive, ActiveConfigManager.getOperaActiveById]) {
      const row = find(id)
      if (!row) continue
      return Object.assign(record, { data: row, hdId: row.hdId, parentHdId: find(row.hdId ?? '')?.hdId })
    }
    return record
  }

  /** Of an activity, else of the first one of that group. */
  getActive(id: string): ActiveRecord | false {
    return this.datas.get(id) ?? [...this.datas.values()].find(record => record.hdId === id) ?? false
  }

  activeIsOpen(id: string): boolean {
    const record = this.datas.get(id)
    return record !== undefined && (record.status !== -1 || record.endTime !== -1)
  }

  pageHeldIn(panel: unknown): Command | undefined {
    const held = rows('ActiveCfg').find(({ id, npcId: [word, window, page] = [] }) => {
      return word === 'show' && window === panel && page !== undefined && this.activeIsOpen(id)
    })
    return held?.npcId
  }

  /** Opens the button of its group, or forgets the activity. */
  showActive(id: string, show: boolean, status?: number): void {
    if (!show) {
      this.#hide(id)
      return
    }
    const record = this.createActive(id)
    if (status) record.status = status
    if (record.hdId) SysOpenManager.instance.triggerByActivity(record.hdId)
  }
  #hide(id: string): void {
    const record = this.datas.get(id)
    if (!record) return
    this.datas.delete(id)
    // others of its group may go on
    const isFor = (other: string) => rowOf(other)?.openType === undefined || this.activeOpenByCfg(other)
    const goesOn = ([other, { hdId }]: [string, ActiveRecord]) =>
      hdId !== undefined && hdId === record.hdId && this.getLeftTime(other) > 0 && isFor(other)
    if (![...this.datas].some(goesOn)) SysOpenManager.instance.closeByActivity(record.hdId ?? id)
  }

  // ---- rewards ----

  /** 0 for what is unknown; null, if asked for, when the whole activity is. */
  getSubActiveStatus(id: string, subId: string, orNull: true): number | null
  getSubActiveStatus(id: string, subId: string, orNull?: false): number
  getSubActiveStatus(id: string, subId: string, orNull = false): number | null {
    const subs = this.datas.get(id)?.subActive
    return subs || !orNull ? (subs?.get(subId)?.status ?? 0) : null
  }
  getSubActiveData(id: string, subId: string): SubActiveState | null {
    return this.datas.get(id)?.subActive?.get(subId) ?? null
  }

  /** With `whole` the state of the activity follows, and everybody is told. */
  updateSubActiveStatus(
    id: string,
    subId: string,
    status: number,
    whole = false,
    count?: number,
    totalCount?: number,
  ): void {
    const subs = this.#subsOf(id)
    const last = subs.get(subId)
    // whoever only tells that it can be claimed leaves out how far the player has come
    if (subId)
      subs.set(subId, { status, count: count ?? last?.count, totalCount: totalCount ?? last?.totalCount })
    if (whole) this.updateActiveStatus(id, status === ACTIVE_STATUS.Active_CanGet ? status : 0, true)
  }
  /** All rewards of an activity, as the server answers about it. */
  noteRewards(id: string, { list }: Pick<Message<'OpenActivityPanelResponse'>, 'list'>): void {
    for (const { id: part, status, count, totalCount } of list)
      this.updateSubActiveStatus(id, part, status, false, count, totalCount || undefined)
    // what could be claimed yesterday may be gone
    if (this.datas.get(id)?.status === ACTIVE_STATUS.Active_CanGet) this.updateActiveStatus(id, 0, true)
  }
  updateSubActiveCount(id: string, subId: string, _whole: boolean, count: number, totalCount?: number): void {
    const subs = this.#subsOf(id)
    subs.set(subId, { ...subs.get(subId), count, totalCount })
  }
  #subsOf(id: string): Map<string, SubActiveState> {
    return (this.createActive(id).subActive ??= new Map())
  }

  /** Without a status, or with 0, its rewards decide. Groups hear of it too. */
  updateActiveStatus(id: string, status?: number | null, notify = false): void {
    const record = this.datas.get(id)
    if (!record) return
    const { Active_CanGet, Active_NotGet } = ACTIVE_STATUS
    const canGet = () =>
      [...(record.subActive?.values() ?? [])].some(({ status }) => status === Active_CanGet)
    const value = status || (canGet() ? Active_CanGet : Active_NotGet)
    if (value !== Active_NotGet && value === record.status) return
    record.status = value
    if (!notify) return
    bus.emit(EventType.ACTIVE_STATUS_CHANGE, { id, status: value })
    let told = value
    for (const group of [record.hdId, record.parentHdId]) {
      if (!group) continue
      if (told !== Active_CanGet) told = this.getActiveStatus(group)
      bus.emit(EventType.ACTIVE_STATUS_CHANGE, { id: group, status: told })
    }
  }

  /** An `ACTIVE_STATUS`, or -1: of an activity, or of a group in which something can be claimed. */
  getActiveStatus(id: string): number {
    const own = this.datas.get(id)?.status ?? -1
    if (own !== -1) return own
    const { Active_CanGet } = ACTIVE_STATUS
    const canGet = ([member, record]: [string, ActiveRecord]): boolean => {
      const { hdId, parentHdId, status } = record
      if (!hdId || (hdId !== id && parentHdId !== id)) return false
      if (ActiveConfigManager.getOpenSvrActive(hdId) && !isInWindow(member)) return false
      if (parentHdId === id && hdId !== id && this.getActiveStatus(hdId) === Active_CanGet) return true
      return status === Active_CanGet && !!rowOf(member) && this.activeOpenByCfg(member)
    }
    return [...this.datas].some(canGet) ? Active_CanGet : -1
  }

  /** Nothing is left to claim. */
  checkActiveIsHasGet(id: string): boolean {
    const subs = [...(this.datas.get(id)?.subActive?.values() ?? [])]
    return subs.length > 0 && subs.every(({ status }) => status === ACTIVE_STATUS.Active_HasGet)
  }

  /** Until a scheduled game ends; -1 for one without an end. */
  getActiveLeftTime(id: string): number {
    const end = this.datas.get(id)?.endTime ?? 0
    return end > 0 ? end - now() : end
  }

  // ---- asking the server ----

  /** The state of all rewards of an activity. For one that is over, the callback runs at once without an answer. */
  sendMsg<A = undefined>(
    id: string,
    callback?: Callback<A | undefined, Message<'OpenActivityPanelResponse'>>,
    arg?: A,
  ): void {
    MyLog.log('获取开服活动信息id:', id)
    if (this.getCloseTime(id) > 0)
      NetAPI.sendMsgCallBack(
        ProtoId.C_201,
        { strValue: id },
        (arg, answer, result) => callback?.(arg, answer, result),
        arg,
      )
    else callback?.(undefined)
  }
  /** Claims or buys a reward. Whoever asks notes the outcome. */
  sendMsgReward<A = undefined>(
    id: string,
    subId: string,
    callback?: Callback<A | undefined, Message<'Str2Msg'>>,
    arg?: A,
  ): void {
    NetAPI.sendMsgCallBack(
      ProtoId.C_202,
      { strValue: id, strValue2: subId },
      (arg, answer, result) => callback?.(arg, answer, result),
      arg,
    )
  }

  sendRefreshActive(): void {
    const { C_102, C_250, C_203, C_228, C_216, C_226, C_274 } = ProtoId
    NetAPI.sendMsgCallBack(C_102, null, (reply, result) => {
      if (result === 0 && reply) this.#closeOthers(reply.list)
    })
    NetAPI.sendMsg(C_250)
    NetAPI.sendMsgCallBack(C_203, null, (reply, result) => {
      if (result === 0 && reply) this.#forgetOthers(reply.list)
    })
    for (const id of [C_228, C_216, C_226, C_274]) NetAPI.sendMsg(id)
    NetAPI.sendMsg(ProtoId.C_249, { strValue: WISHES })
    bus.emit('ACTIVE_REFRESH')
  }

  // ---- what the server tells ----

  /** All that run. What it no longer names is over. */
  onList(list: readonly ActivityInfo[] = []): void {
    const over = this.operationActivitys.filter(
      ({ activityId: id }) => !list.some(({ activityId }) => activityId === id),
    )
    const isFirst = !this.operationActivitys.length
    this.operationActivitys = list
    for (const { activityId } of over) this.showActive(activityId, false)
    this.#lookAtOthers()
    // whether there are investments for the player is only asked now, but mostly known from before
    this.showOpen(isFirst || this.hhytouziIsShow !== null)
    bus.emit('ACTIVE_LISTED')
  }
  /** One that begins now, maybe again. */
  onBegin(info: ActivityInfo): void {
    const { activityId: id } = info
    const others = this.operationActivitys.filter(({ activityId }) => activityId !== id)
    if (this.getLeftTime(id) <= 0) this.operationActivitys = [...others, info]
    if (id === WISHES) NetAPI.sendMsg(ProtoId.C_249, { strValue: id })
    this.#lookAtOthers()
    bus.emit('ACTIVE_LISTED')
    const group = (rowOf(id) ?? ActiveConfigManager.getOperaActiveById(id))?.hdId
    if (!group) return
    // the button would lead to an empty window if it isn't for this player
    this.showOpen(false)
    bus.emit(EventType.ACTIVE_CHANGE, group)
  }
  /** Those that come by the server's word show at once what there is to claim. */
  #lookAtOthers(): void {
    for (const { id } of ActiveConfigManager.getOperaActive()) this.updateActiveStatus(id, 0, true)
  }

  /** Opens the buttons of all that are open to the player. Investments have rules of their own. */
  showOpen(withPlans: boolean): void {
    for (const { id, hdId } of rows('OpenSvrActiveCfg')) {
      this.createActive(id)
      const isPlan = withPlans && hdId === ACTIVE_IDS.Activity_HHY_tzhd
      if (isPlan || (this.hasTime(id) && this.activeOpenByCfg(id))) this.showActive(id, true)
    }
    for (const { id } of ActiveConfigManager.getOperaActive()) if (this.hasTime(id)) this.showActive(id, true)
  }

  /** Scheduled games that begin or end. */
  onGames(list: Message<'HuodongOpenOrCloseResp'>['list']): void {
    for (const { id, type, time } of list) {
      const isOpen = type !== 0 && (id !== ACTIVE_IDS.Activity_HHY_tzhd || this.hhytouziIsShow !== null)
      if (isOpen) {
        const record = this.createActive(id)
        if (time) record.endTime = now() + Number(time)
        SysOpenManager.instance.triggerByActivity(id)
      } else {
        this.datas.delete(id)
        SysOpenManager.instance.closeByActivity(id)
      }
    }
    for (const dot of [RedPointId.liudaoOpen, RedPointId.gongshaOpen, RedPointId.bafuzhuli])
      RedPointManager.getInstance().checkRedPointById(dot)
  }

  /** All games that run were named: another one has ended while the line was broken. */
  #closeOthers(list: Message<'HuodongOpenOrCloseResp'>['list']): void {
    const over = [...this.datas]
      .filter(([id, { endTime }]) => endTime !== -1 && !list.some(game => game.id === id))
      .map(([id]) => ({ id, type: 0, time: '' }))
    if (over.length) this.onGames(over as typeof list)
  }

  /** All rewards that can be claimed were named: others could be, and can't any more. */
  #forgetOthers(list: Message<'CanRewardIdsResp'>['list']): void {
    const { Active_CanGet, Active_NotGet } = ACTIVE_STATUS
    const isNamed = (id: string, part: string) => list.some(one => one.id === id && one.list.includes(part))
    for (const [id, { subActive = [] }] of this.datas) {
      const parts = [...subActive].filter(
        ([part, { status }]) =>
          status === Active_CanGet &&
          (part === OWN || ActiveConfigManager.getOpenSvrSubActive(id, part)) &&
          !isNamed(id, part),
      )
      for (const [part] of parts) this.updateSubActiveStatus(id, part, Active_NotGet)
      if (parts.length) this.updateActiveStatus(id, null, true)
    }
  }

  /** What can be claimed, and which activities have ended. */
  onRewards(list: Message<'CanRewardIdsResp'>['list']): void {
    for (const { id, list: subs } of list) {
      for (const sub of subs) {
        if (sub === 'end') this.showActive(id, false)
        else if (sub === 'timeend') {
          if (this.datas.has(id)) bus.emit(EventType.ACTIVE_TIMEOVER, { id })
        } else this.updateSubActiveStatus(id, sub, ACTIVE_STATUS.Active_CanGet)
      }
      if (!subs.includes('end')) this.updateActiveStatus(id, ACTIVE_STATUS.Active_CanGet, true)
    }
  }
  onTimeOver(id?: string): void {
    if (id && this.datas.delete(id)) SysOpenManager.instance.closeByActivity(id)
  }

  onSwitch(id: string, status: number): void {
    this.serverActiveStatus.set(id, status)
    bus.emit(EventType.ACTIVE_UPDATE_PANEL)
  }

  // ---- days ----

  /** What a day begins with: its sponsorship, and the goals of the first week. */
  startDay(): void {
    this.showActive(ACTIVE_IDS.Activity_NewMrcz, true)
    if (ServerTimeUtils.getOpenServerDay() <= GOAL_DAYS) this.showActive(ACTIVE_IDS.Activity_qrfs, true)
    else SysOpenManager.instance.closeByActivity(ACTIVE_IDS.Activity_qrfs)
  }

  updateDayChange(): void {
    this.clearResetActiveRed()
    this.startDay()
    NetAPI.sendMsg(ProtoId.C_216)
    this.isNetActive.clear()
    NetAPI.sendMsg(ProtoId.C_249, { strValue: WISHES })
    GameAPI.selfData?.cleanRewardStatus()
    for (const task of ['BFMJ0001', 'BFMJ0002']) TaskManager.removeFinishTask(task)
  }
  clearResetActiveRed(): void {
    this.datas.get(ACTIVE_IDS.Activity_NewMrcz)?.subActive?.clear()
    for (const panel of [PANEL_ID.ActivityPanel, PANEL_ID.NewYearPanel]) UIManager.instance?.closePanel(panel)
    for (const id of daily) {
      const row = this.activeIsOpen(id) && rowOf(id)
      if (!row) continue
      const left = row.type === 2 ? this.getMergeLeftTime(row) : this.getLeftTime(row)
      if (left <= 0) this.updateActiveStatus(id, 0, true)
    }
  }
}

function isInWindow(id: string): boolean {
  const row = rowOf(id)
  // the server's word is enough for these
  if (!row || row.type === Active_Type.operaActive) return row !== undefined
  const { start, end } = windowOf(row, serverAge())
  return start <= now() && now() < end
}
