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

/** The two lists of goals, which are the tabs of the window. */
export enum GoalList {
  FIRST = 0,
  SECOND = 1,
}
/** The task type of the first list. The second list has the next number. */
const FIRST_TASK_TYPE = TASK_TYPE.TASK_SEVENDAYGOD1
const DAYS = 7

/** 1 if the reward of a goal was claimed, otherwise 0. */
export const getSevenStatus = (list: GoalList, row: number): number =>
  claimed(list === GoalList.SECOND ? 'secondGoals' : 'firstGoals', row)
/** 1 if a prize for a number of finished goals was claimed, otherwise 0. */
export const getSevenAccumulateStatus = (list: GoalList, row: number): number =>
  claimed(list === GoalList.SECOND ? 'secondPrizes' : 'firstPrizes', row)

type Lists = Omit<Message<'SevenGodResp'>, 'time'>
const claimed = (list: keyof Lists, row: number): number =>
  caches.sevenGodData?.[list].find(({ id }) => id === row)?.isClaimed ?? 0

/** Saves the state of the goals that the server has sent. */
export function onSevenDays(data: Message<'SevenGodResp'>): void {
  caches.sevenGodData = data
  EventUtils.instance.emit(EventType.SEVENDAYBEGOD)
}

/** Whether the player hasn't claimed all prizes. */
export const hasGoalRewards = (): boolean =>
  !areUsedUp(
    rows('SevenDayBeGodListCfg'),
    ({ taskType, id }) => getSevenAccumulateStatus(taskType - FIRST_TASK_TYPE, id) !== 0,
  )

/** Whether a reward or a prize of a list can be claimed. */
export function checksevenDayBeGod(list: GoalList): boolean {
  if (ServerTimeUtils.getOpenServerDay() > DAYS || !caches.sevenGodData) return false
  const ofList = ({ taskType }: { taskType: number }) => taskType === FIRST_TASK_TYPE + list
  const goals = rows('SevenDayBeGodCfg').filter(ofList)
  const unclaimed = goals.filter(({ id }) => getSevenStatus(list, id) === 0)
  const claimedCount = goals.length - unclaimed.length
  return (
    unclaimed.some(({ taskId = [] }) => getTaskStatus(taskId)) ||
    rows('SevenDayBeGodListCfg').some(
      row => ofList(row) && getSevenAccumulateStatus(list, row.id) === 0 && claimedCount >= row.tssknum,
    )
  )
}
