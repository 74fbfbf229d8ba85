// The trials of the new year.
import type { Message } from '../../../protocol/codec'
import { ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { TASK_TYPE } from '../../tasks/records/taskConst'
import { caches } from './caches'

type Trial = Message<'NewYearTrial'>

const untouched = (): Trial[] =>
  rows('TaskCfg')
    .filter(({ type }) => type === TASK_TYPE.TASK_NYshilian)
    .map(({ id }) => ({ id, free: 0, paid: 0 }))

function note({ id, free, paid }: Trial): void {
  const trial = caches.longNianTask.find(known => known.id === id)
  if (trial) Object.assign(trial, { free, paid })
}

/** Those that the player has begun; none of them is a new beginning. */
export function onTrials(list: readonly Trial[]): void {
  if (!list.length || !caches.longNianTask.length) caches.longNianTask = untouched()
  list.forEach(note)
  EventUtils.instance.emit(EventType.LongNianShiLian)
}
export function onTrial(trial: Trial): void {
  note(trial)
  EventUtils.instance.emit(EventType.LongNianShiLian)
  RedPointManager.getInstance().checkRedPointById(RedPointId.huodong, { mainId: 'kf_xclnsl' })
}

export const getLnslRed = (): boolean =>
  caches.longNianTask.some(({ free, paid }) => [free, paid].includes(ACTIVE_STATUS.Active_CanGet))
