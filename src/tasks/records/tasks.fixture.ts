import { DataManager } from '../../config/DataManager'
import type { TaskRow } from '../tables'

export const taskRow = (id: string, more: Partial<TaskRow> = {}): TaskRow => ({
  id,
  name: id,
  type: 1,
  desc: '',
  finishCondition: 'killMons',
  finishConditionPars: [],
  finishResult: [],
  finishResultPars: [],
  ...more,
})

export const setTasks = (...rows: TaskRow[]): void =>
  DataManager.setTable(
    'TaskCfg',
    rows.map(row => [row.id, row]),
  )
