// The rewards in the guide: for time in the game, and for the monsters killed today.
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { PfManger } from '../../platform/channel/PfManger'
import { TaskManager } from '../../tasks/records/TaskManager'
import { TASK_STATUS, TASK_TYPE } from '../../tasks/records/taskConst'

/** The states of a reward. */
export const NOT_REACHED = 0
export const READY = 1
export const CLAIMED = 2

/** Whether a reward for time in the game can be claimed. Only some editions have a red dot for it. */
export const checkOnlineRewards = (): boolean =>
  PfManger.isDrovan && GameAPI.me.onlineRewardsInfo.some(({ status }) => status === READY)
/** Whether a reward for killed monsters can be claimed. Only some editions have a red dot for it. */
export const checkChallengeRewards = (): boolean =>
  PfManger.isDrovan &&
  TaskManager.getAllTaskByType(TASK_TYPE.TASK_DAY_KILL).some(
    ({ status }) => status === TASK_STATUS.TASK_STATE_COMPLETE,
  )

/** Makes the tasks for killed monsters unfinished again at the beginning of a new day. */
export function resetHunts(): void {
  for (const { id, type } of rows('TaskCfg'))
    if (type === TASK_TYPE.TASK_DAY_KILL) TaskManager.removeFinishTask(id)
}
