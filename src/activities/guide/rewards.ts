// What the guide has to claim: for time in the game, and for the hunts of the day.
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { PfManger } from '../../platform/channel/PfManger'
import { TaskManager } from '../../tasks/records/TaskManager'
import { TASK_STATUS, TASK_TYPE } from '../../tasks/records/taskConst'

/** What the server has unlocked and nobody has claimed. */
export const READY = 1
export const CLAIMED = 2

/** Other editions have these rewards without a dot. */
export const checkOnlineRewards = (): boolean =>
  PfManger.isDrovan && GameAPI.me.onlineRewardsInfo.some(({ status }) => status === READY)
export const checkChallengeRewards = (): boolean =>
  PfManger.isDrovan &&
  TaskManager.getAllTaskByType(TASK_TYPE.TASK_DAY_KILL).some(
    ({ status }) => status === TASK_STATUS.TASK_STATE_COMPLETE,
  )

/** Those of a new day haven't been done yet. */
export function beginHunts(): void {
  for (const { id, type } of rows('TaskCfg'))
    if (type === TASK_TYPE.TASK_DAY_KILL) TaskManager.removeFinishTask(id)
}
