import type { Message } from '../../../protocol/codec'
import { ACTIVE_STATUS, Active_Type } from '../../config/enums'
import type { Command } from '../../core/CmdUtils'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import type { GameActivityRow, OpenSvrActiveRow, OperaActiveRow } from '../tables'
import { ActiveConfigManager, serverAge } from './ActiveConfigManager'
import { ActiveTimes, now, rowOf } from './ActiveTimes'
import { windowOf } from './windows'

/** The state of a reward for this player. */
interface SubActiveState {
  /** An `ACTIVE_STATUS`; absent while only its count is known. */
  status?: number
  /** How often the player has bought it, or his progress. */
  count?: number | undefined
  /** How often it can be had, if that differs from the row. */
  totalCount?: number | undefined
}

/** The state of an activity for this player. */
export interface ActiveRecord {
  /** The end of a game with fixed hours, in ms; -1 for all other activities. */
  endTime: number
  /** The `ACTIVE_STATUS` of all its rewards together; -1 if it is unknown. */
  status: number
  data?: GameActivityRow | OpenSvrActiveRow | OperaActiveRow | undefined
  /** The id of its hall. */
  hdId?: string | undefined
  /** The id of the hall that contains that hall, if there is one. */
  parentHdId?: string | undefined
  /** The states of its rewards, by their ids. */
  subActive?: Map<string, SubActiveState>
  /** For the daily sponsorship: the days on which the player has recharged. */
  dayCount?: number
  // two other numbers in the message about the sponsorship, which nothing uses
  count?: number
  counter?: number
}

const bus = EventUtils.instance

/** The states of all activities and their rewards for this player. */
export abstract class ActiveRecords extends ActiveTimes {
  /** The records by the ids of the activities, in the order of their first message. */
  readonly datas = new Map<string, ActiveRecord>()

  /** The record of an activity, which is created if there is none yet. */
  createActive(id: string): ActiveRecord {
    const existing = this.datas.get(id)
    if (existing) return existing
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

  /** The record of an activity, or of the first activity in a hall. */
  getActive(id: string): ActiveRecord | false {
    return this.datas.get(id) ?? [...this.datas.values()].find(record => record.hdId === id) ?? false
  }

  /** Whether a game is running. For other activities: whether the status of their rewards is known. */
  activeIsOpen(id: string): boolean {
    const record = this.datas.get(id)
    return record !== undefined && (record.status !== -1 || record.endTime !== -1)
  }

  /** The command that opens the page of a running game inside of a window, if the window has one. */
  pageHeldIn(panel: unknown): Command | undefined {
    const game = rows('ActiveCfg').find(({ id, npcId: [word, window, page] = [] }) => {
      return word === 'show' && window === panel && page !== undefined && this.activeIsOpen(id)
    })
    return game?.npcId
  }

  // ---- rewards ----

  /** Whether the server has sent the states of an activity's rewards since the login. */
  hasRewardStates(id: string): boolean {
    return this.datas.get(id)?.subActive !== undefined
  }
  /** The `ACTIVE_STATUS` of a reward; 0 if it is unknown. */
  getSubActiveStatus(id: string, subId: string): number {
    return this.getSubActiveData(id, subId)?.status ?? 0
  }
  /** The state of a reward; null if it is unknown. */
  getSubActiveData(id: string, subId: string): SubActiveState | null {
    return this.datas.get(id)?.subActive?.get(subId) ?? null
  }

  /**
   * Sets the state of a reward. With `notifies` it also updates the activity, which emits events. If `subId` is empty,
   * only the activity is updated.
   */
  updateSubActiveStatus(
    id: string,
    subId: string,
    status: number,
    { notifies = false, count, totalCount }: Omit<SubActiveState, 'status'> & { notifies?: boolean } = {},
  ): void {
    const rewards = this.#rewardsOf(id)
    const last = rewards.get(subId)
    // some messages only have the status, so the progress is kept
    if (subId)
      rewards.set(subId, { status, count: count ?? last?.count, totalCount: totalCount ?? last?.totalCount })
    if (notifies) this.updateActiveStatus(id, status === ACTIVE_STATUS.Active_CanGet ? status : 0)
  }
  /** Saves the states of all rewards from the server's answer about an activity. */
  saveRewardStates(id: string, { list }: Pick<Message<'OpenActivityPanelResponse'>, 'list'>): void {
    const snapshot = () => JSON.stringify([...(this.datas.get(id)?.subActive ?? [])])
    const before = snapshot()
    for (const { id: part, status, count, totalCount } of list)
      this.updateSubActiveStatus(id, part, status, { count, totalCount: totalCount || undefined })
    // a reward of yesterday may no longer be claimable
    const record = this.datas.get(id)
    if (record?.status === ACTIVE_STATUS.Active_CanGet) this.updateActiveStatus(id)
    // another change, such as an item that is sold out
    else if (record && snapshot() !== before) this.#emitStatus(id, record)
  }
  /** Sets how often the player has bought a reward, and keeps its status. */
  updateSubActiveCount(id: string, subId: string, count: number, totalCount?: number | null): void {
    const rewards = this.#rewardsOf(id)
    rewards.set(subId, { ...rewards.get(subId), count, totalCount: totalCount ?? undefined })
  }
  #rewardsOf(id: string): Map<string, SubActiveState> {
    return (this.createActive(id).subActive ??= new Map())
  }

  /**
   * Sets the status of an activity and emits it, also for its halls. Without a status (0), that follows from the
   * rewards: `Active_CanGet` if one of them can be claimed.
   */
  updateActiveStatus(id: string, status = 0): void {
    const record = this.datas.get(id)
    if (!record) return
    const { Active_CanGet, Active_NotGet } = ACTIVE_STATUS
    const canGet = () =>
      [...(record.subActive?.values() ?? [])].some(reward => reward.status === Active_CanGet)
    const newStatus = status || (canGet() ? Active_CanGet : Active_NotGet)
    // an unchanged `Active_NotGet` is emitted, too, since a purchase doesn't change it
    if (newStatus !== Active_NotGet && newStatus === record.status) return
    record.status = newStatus
    this.#emitStatus(id, record)
  }
  #emitStatus(id: string, record: ActiveRecord): void {
    const { Active_CanGet } = ACTIVE_STATUS
    bus.emit(EventType.ACTIVE_STATUS_CHANGE, { id, status: record.status })
    let hallStatus = record.status
    for (const hall of [record.hdId, record.parentHdId]) {
      if (!hall) continue
      if (hallStatus !== Active_CanGet) hallStatus = this.getActiveStatus(hall)
      bus.emit(EventType.ACTIVE_STATUS_CHANGE, { id: hall, status: hallStatus })
    }
  }

  /** The `ACTIVE_STATUS` of an activity; -1 if it is unknown. A hall has `Active_CanGet` or -1. */
  getActiveStatus(id: string): number {
    const status = this.datas.get(id)?.status ?? -1
    if (status !== -1) return status
    const { Active_CanGet } = ACTIVE_STATUS
    /** Whether an activity belongs to the hall `id`, and has a reward that can be claimed. */
    const canGet = ([activity, record]: [string, ActiveRecord]): boolean => {
      const { hdId, parentHdId } = record
      const isInHall = hdId === id
      const isInInnerHall = !isInHall && parentHdId === id
      if (!hdId || (!isInHall && !isInInnerHall)) return false
      // halls with a row of their own count only activities that run now
      if (ActiveConfigManager.getOpenSvrActive(hdId) && !isInWindow(activity)) return false
      if (isInInnerHall && this.getActiveStatus(hdId) === Active_CanGet) return true
      return record.status === Active_CanGet && !!rowOf(activity) && this.activeOpenByCfg(activity)
    }
    return [...this.datas].some(canGet) ? Active_CanGet : -1
  }

  /** Whether all rewards of an activity were claimed. */
  checkActiveIsHasGet(id: string): boolean {
    const rewards = [...(this.datas.get(id)?.subActive?.values() ?? [])]
    return rewards.length > 0 && rewards.every(({ status }) => status === ACTIVE_STATUS.Active_HasGet)
  }

  /** The ms until the end of a game; -1 for one without an end, and 0 if it isn't running. */
  getActiveLeftTime(id: string): number {
    const end = this.datas.get(id)?.endTime ?? 0
    return end > 0 ? end - now() : end
  }
}

/** Whether an activity runs now, by the dates of its row. */
function isInWindow(id: string): boolean {
  const row = rowOf(id)
  if (!row) return false
  // the server decides when these activities run
  if (row.type === Active_Type.operaActive) return true
  const { start, end } = windowOf(row, serverAge())
  return start <= now() && now() < end
}
