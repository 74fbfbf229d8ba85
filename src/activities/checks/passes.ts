// The battle passes, that of a new server and that of a merged one: what there is to claim.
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
type Tracks = [free: ACTIVE_STATUS, paid: ACTIVE_STATUS]

const { Active_NotGet, Active_CanGet, Active_HasGet, Active_NotBuy } = ACTIVE_STATUS

/** All tasks of the list are done. */
export const getTaskStatus = (tasks: readonly string[]): boolean => tasks.every(hasFinishTask)

function tracksOf(state: State | null, lv: number): Tracks {
  if (!state || lv === 0) return [Active_NotGet, Active_NotGet]
  const { generals, highs, status } = state
  const of = (claimed: readonly number[]) => {
    if (state.lv < lv) return Active_NotGet
    return claimed.includes(lv) ? Active_HasGet : Active_CanGet
  }
  return [of(generals), status === 0 ? Active_NotBuy : of(highs)]
}
export const getZLRewardStatus = ({ lv }: { lv: number }): Tracks => tracksOf(caches.cjzlData, lv)
export const getHeFuZLRewardStatus = ({ lv }: { lv: number }): Tracks => tracksOf(caches.hfzlData, lv)

const isDone = (state: State | null, { id, taskId }: PassTaskRow): boolean =>
  state !== null && !state.taskList.includes(String(id)) && getTaskStatus(taskId)
/** A task has its reward ready: one of that type, or any. */
export const checkZhanLingTaskTab = (type?: number): boolean =>
  rows('ZhanLingTaskCfg').some(
    row => (type === undefined || row.taskType === type) && isDone(caches.cjzlData, row),
  )
export const checkHFZhanLingTaskTab = (type?: number): boolean =>
  rows('HeFuZhanLingTaskCfg').some(
    row => (type === undefined || row.taskType === type) && isDone(caches.hfzlData, row),
  )

export const hasReward = (): boolean =>
  rows('ZhanLingRewardCfg').some(row => getZLRewardStatus(row).includes(Active_CanGet))
export const hasHFReward = (): boolean =>
  rows('HeFuZhanLingRewardCfg').some(row => getHeFuZLRewardStatus(row).includes(Active_CanGet))

const passes = [
  [ACTIVE_IDS.Activity_kfzl, ProtoId.C_222, 'cjzlData', EventType.CHAO_JI_ZHANLING],
  [ACTIVE_IDS.Activity_hfzl, ProtoId.C_243, 'hfzlData', EventType.HE_FU_ZHANLING],
] as const

/** One that is over, or not open to the player, has nothing to claim. */
export function askPasses(): void {
  for (const [pass, request, cache, told] of passes)
    if (ActiveManager.instance.activeOpenByCfg(pass)) NetAPI.sendMsg(request, { id: pass })
    else if (caches[cache]) {
      caches[cache] = null
      EventUtils.instance.emit(told, null)
    }
}
