// The gifts for a first recharge (首充): one on each of the three days from the first payment on.

import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { SubActiveRow } from '../../activities/tables'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { ofJob } from '../../core/ofJob'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
/** The activity with the gifts. Its rows are the three days. */
export const FIRST_RECHARGE = ACTIVE_IDS.Activity_SC
/** The id of the guide whose bubble points at the window's button. */
export const BUBBLE = 'firstrechargebubble'
/** How many items of a day's gift are shown. */
const VISIBLE_ITEMS = 5

export const giftDays = (): SubActiveRow[] => ActiveConfigManager.getOpenSvrSubActive(FIRST_RECHARGE)
export const statusOf = ({ id }: SubActiveRow): number =>
  ActiveManager.instance.getSubActiveStatus(FIRST_RECHARGE, id)
/** Whether the player has made his first payment: then the first gift can be claimed, or was. */
export const hasPaid = (): boolean => giftDays().some(day => statusOf(day) !== Active_NotGet)

/** The index of the day to show: the first one that can be claimed, otherwise the one after the last claimed. */
export function dayToShow(statuses: readonly number[]): number {
  const due = statuses.indexOf(Active_CanGet)
  return due >= 0 ? due : Math.min(statuses.lastIndexOf(Active_HasGet) + 1, statuses.length - 1)
}

/** The text about when a day's gift can be claimed; empty if it can, or was. */
export function waitOf(statuses: readonly number[], day: number): string {
  if (statuses[day] !== Active_NotGet) return ''
  if (statuses[0] === Active_NotGet) return '真实充值任意金额即可领取3天豪礼'
  return day === 1 ? '明日可领取' : '第三日可领取'
}

/** The items of a gift. Some differ by profession. */
export const itemsOf = ({ awardMagicPars = [] }: SubActiveRow): { id: string; count: number }[] =>
  awardMagicPars.slice(0, VISIBLE_ITEMS).map(([id, count]) => ({
    id: ofJob(id, GameAPI.me.job),
    count,
  }))

/** Requests the state of the gifts from the server. */
export function requestDays(then: () => void): void {
  ActiveManager.instance.sendMsg(FIRST_RECHARGE, (_, answer, result) => {
    if (result !== 0) return
    if (answer) ActiveManager.instance.saveRewardStates(FIRST_RECHARGE, answer)
    then()
  })
}

export function claimDay({ id }: SubActiveRow, then: () => void): void {
  const manager = ActiveManager.instance
  manager.sendMsgReward(FIRST_RECHARGE, id, (_, _answer, result) => {
    if (result !== 0) return
    manager.updateSubActiveStatus(FIRST_RECHARGE, id, Active_HasGet, { notifies: true })
    then()
    // ends the countdown of the offer
    EventUtils.instance.emit(EventType.EVENT_FIRSTRECHARGE_TIME, -1)
  })
}
