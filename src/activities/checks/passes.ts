// What the player can claim in the two battle passes (战令): the one of a new server, and the one after a merge.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { hasFinishTask } from '../../tasks/records/records'
import { ActiveManager } from '../state/ActiveManager'
import { caches } from './caches'
import type { PassTaskRow } from './tables'

type State = Message<'ZhanLingResponse'>
/** The statuses of a level's two rewards: the free one, and the one for players who have bought the pass. */
type Tracks = [free: ACTIVE_STATUS, paid: ACTIVE_STATUS]

const { Active_NotGet, Active_CanGet, Active_HasGet, Active_NotBuy } = ACTIVE_STATUS

/** Whether all tasks of the list are finished. */
export const getTaskStatus = (tasks: readonly string[]): boolean => tasks.every(hasFinishTask)

function tracksOf(state: State | null, lv: number): Tracks {
  // level 0 has no rewards
  if (!state || lv === 0) return [Active_NotGet, Active_NotGet]
  const { generals: claimedFree, highs: claimedPaid } = state
  const isBought = state.status !== 0
  const statusIn = (claimedLevels: readonly number[]) => {
    if (state.lv < lv) return Active_NotGet
    return claimedLevels.includes(lv) ? Active_HasGet : Active_CanGet
  }
  return [statusIn(claimedFree), isBought ? statusIn(claimedPaid) : Active_NotBuy]
}
/** The statuses of a level's two rewards in the pass of a new server. */
export const getZLRewardStatus = ({ lv }: { lv: number }): Tracks => tracksOf(caches.cjzlData, lv)
/** The statuses of a level's two rewards in the pass after a merge. */
export const getHeFuZLRewardStatus = ({ lv }: { lv: number }): Tracks => tracksOf(caches.hfzlData, lv)

const canClaim = (state: State | null, { id, taskId }: PassTaskRow): boolean =>
  state !== null && !state.taskList.includes(String(id)) && getTaskStatus(taskId)
/**
 * Whether the experience of a finished task can be claimed in the pass of a new server: of any task, or of one on page
 * `type` (from 1).
 */
export const checkZhanLingTaskTab = (type?: number): boolean =>
  rows('ZhanLingTaskCfg').some(
    row => (type === undefined || row.taskType === type) && canClaim(caches.cjzlData, row),
  )
/** Like `checkZhanLingTaskTab`, in the pass after a merge. */
export const checkHFZhanLingTaskTab = (type?: number): boolean =>
  rows('HeFuZhanLingTaskCfg').some(
    row => (type === undefined || row.taskType === type) && canClaim(caches.hfzlData, row),
  )

/** Whether a reward of a level can be claimed in the pass of a new server. */
export const hasReward = (): boolean =>
  rows('ZhanLingRewardCfg').some(row => getZLRewardStatus(row).includes(Active_CanGet))
/** Whether a reward of a level can be claimed in the pass after a merge. */
export const hasHFReward = (): boolean =>
  rows('HeFuZhanLingRewardCfg').some(row => getHeFuZLRewardStatus(row).includes(Active_CanGet))

const passes = [
  [ACTIVE_IDS.Activity_kfzl, ProtoId.C_222, 'cjzlData', EventType.CHAO_JI_ZHANLING],
  [ACTIVE_IDS.Activity_hfzl, ProtoId.C_243, 'hfzlData', EventType.HE_FU_ZHANLING],
] as const

/** Asks for the state of both passes. A pass that is over or not open for the player loses its state. */
export function askPasses(): void {
  for (const [pass, request, cache, event] of passes)
    if (ActiveManager.instance.activeOpenByCfg(pass)) NetAPI.sendMsg(request, { id: pass })
    else if (caches[cache]) {
      caches[cache] = null
      EventUtils.instance.emit(event, null)
    }
}
