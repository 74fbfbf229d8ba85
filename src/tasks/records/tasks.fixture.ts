import { DataManager } from '../../config/DataManager'
import type { TaskRow } from '../tables'
import { TASK_STATUS, TASK_TYPE } from './taskConst'

/** The player still has to do something for the task. */
export const ACCEPTED = TASK_STATUS.TASK_STATE_ACCEPTED
/** The task can be handed in. */
export const COMPLETE = TASK_STATUS.TASK_STATE_COMPLETE
export const FAILED = TASK_STATUS.TASK_STATE_FAILED

/** A row of `TaskCfg` for tests: a main task, unless `columns` says otherwise. */
export const taskRow = (id: string, columns: Partial<TaskRow> = {}): TaskRow => ({
  id,
  name: id,
  type: TASK_TYPE.TASK_MAINLINE,
  desc: '',
  finishCondition: 'killMons',
  finishConditionPars: [],
  finishResult: [],
  finishResultPars: [],
  ...columns,
})

/** Replaces all rows of `TaskCfg`. */
export const setTasks = (...rows: TaskRow[]): void =>
  DataManager.setTable(
    'TaskCfg',
    rows.map(row => [row.id, row]),
  )
