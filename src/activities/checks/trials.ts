// The states of the new year's trials (新春试炼).
import type { Message } from '../../../protocol/codec'
import { ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { TASK_TYPE } from '../../tasks/records/taskConst'
import { caches } from './caches'

/** The id of the activity. */
const TRIALS = 'kf_xclnsl'
type Trial = Message<'NewYearTrial'>

const newTrials = (): Trial[] =>
  rows('TaskCfg')
    .filter(({ type }) => type === TASK_TYPE.TASK_NYshilian)
    .map(({ id }) => ({ id, free: 0, paid: 0 }))

function saveTrial({ id, free, paid }: Trial): void {
  const saved = caches.longNianTask.find(trial => trial.id === id)
  if (saved) Object.assign(saved, { free, paid })
}

/** Handles the states of all trials. An empty list means that they start again from the beginning. */
export function onTrials(list: readonly Trial[]): void {
  if (!list.length || !caches.longNianTask.length) caches.longNianTask = newTrials()
  list.forEach(saveTrial)
  EventUtils.instance.emit(EventType.LongNianShiLian)
}
/** Handles the new state of one trial. */
export function onTrial(trial: Trial): void {
  saveTrial(trial)
  EventUtils.instance.emit(EventType.LongNianShiLian)
  RedPointManager.getInstance().checkRedPointById(RedPointId.huodong, { mainId: TRIALS })
}

/** Whether a reward of a trial can be claimed. */
export const getLnslRed = (): boolean =>
  caches.longNianTask.some(({ free, paid }) => [free, paid].includes(ACTIVE_STATUS.Active_CanGet))
