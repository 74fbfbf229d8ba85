import { DataManager } from '../../config/DataManager'
import type { TaskRow } from '../tables'
import { TASK_STATUS } from './taskConst'

/** The states of running tasks: the second one can be handed in. */
export const { TASK_STATE_ACCEPTED: ACCEPTED, TASK_STATE_COMPLETE: COMPLETE } = TASK_STATUS

/** A row of `TaskCfg` for tests. */
export const taskRow = (id: string, columns: Partial<TaskRow> = {}): TaskRow => ({
  id,
  name: id,
  type: 1,
  desc: '',
  finishCondition: 'killMons',
  finishConditionPars: [],
  finishResult: [],
  finishResultPars: [],
  ...columns,
})

export const setTasks = (...rows: TaskRow[]): void =>
  DataManager.setTable(
    'TaskCfg',
    rows.map(row => [row.id, row]),
  )
