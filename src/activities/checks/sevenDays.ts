// The goals of the first seven days (七日成神): two lists, each with prizes for the number of finished goals.
import type { Message } from '../../../protocol/codec'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { areUsedUp } from '../../hud/systems/offers'
import { TASK_TYPE } from '../../tasks/records/taskConst'
import { caches } from './caches'
import { getTaskStatus } from './passes'

/** The task type of the first list. The second list has the next number. */
const FIRST_LIST = TASK_TYPE.TASK_SEVENDAYGOD1
const DAYS = 7

/** Whether the reward of a goal was claimed; 0 if not. `kind` is 0 for the first list and 1 for the second one. */
export const getSevenStatus = (kind: number, row: number): number =>
  claimed(kind === 1 ? 'secondGoals' : 'firstGoals', row)
/** The same for a prize, which is for the number of finished goals. */
export const getSevenAccumulateStatus = (kind: number, row: number): number =>
  claimed(kind === 1 ? 'secondPrizes' : 'firstPrizes', row)

type Lists = Omit<Message<'SevenGodResp'>, 'time'>
const claimed = (list: keyof Lists, row: number): number =>
  caches.sevenGodData?.[list].find(({ id }) => id === row)?.isClaimed ?? 0

export function onSevenDays(data: Message<'SevenGodResp'>): void {
  caches.sevenGodData = data
  EventUtils.instance.emit(EventType.SEVENDAYBEGOD)
}

/** Whether the player hasn't claimed all prizes. */
export const hasGoalRewards = (): boolean =>
  !areUsedUp(
    rows('SevenDayBeGodListCfg'),
    ({ taskType, id }) => getSevenAccumulateStatus(taskType - FIRST_LIST, id) !== 0,
  )

/** Whether a reward or a prize of a list can be claimed. */
export function checksevenDayBeGod(kind: 0 | 1): boolean {
  if (ServerTimeUtils.getOpenServerDay() > DAYS || !caches.sevenGodData) return false
  const ofList = ({ taskType }: { taskType: number }) => taskType === FIRST_LIST + kind
  const goals = rows('SevenDayBeGodCfg').filter(ofList)
  const unclaimed = goals.filter(({ id }) => getSevenStatus(kind, id) === 0)
  const claimedCount = goals.length - unclaimed.length
  return (
    unclaimed.some(({ taskId = [] }) => getTaskStatus(taskId)) ||
    rows('SevenDayBeGodListCfg').some(
      row => ofList(row) && getSevenAccumulateStatus(kind, row.id) === 0 && claimedCount >= row.tssknum,
    )
  )
}
