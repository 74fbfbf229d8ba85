// Queries about the player's tasks, as the server has sent them.
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import type { TaskRecord } from '../../world/player/SelfData'
import type { TaskRow } from '../tables'
import { TASK_STATUS, TASK_TYPE } from './taskConst'

declare module '../../world/player/SelfData' {
  interface TaskRecord {
    /** The row of the design table; empty if there is none. */
    config: Partial<TaskRow>
    /** The progress of each condition. */
    count: number[]
    /** The time limit in ms, counted from `startTime`, which is a time of the client's clock. */
    limitTime?: number
    startTime?: number
  }
}

const accepted = (): TaskRecord[] => [...GameAPI.me.tasks.values()]
const finished = (): string[] => [...GameAPI.me.finishTaskList.keys()]

export const getTaskConfigById = (id: string): TaskRow | undefined => DataManager.getData('TaskCfg', id)
export const getTaskById = (id: string): TaskRecord | null => GameAPI.me.tasks.get(id) ?? null
export const hasTask = (id: string): boolean => getTaskById(id) !== null

export const hasFinishTask = (id: string): boolean => GameAPI.me.finishTaskList.has(id)
export const removeFinishTask = (id: string): void => void GameAPI.me.finishTaskList.delete(id)

/** The `TASK_STATUS` of a task. An unknown task counts as accepted. */
export function getTaskStatus(id: string): number {
  const unknown = hasFinishTask(id) ? TASK_STATUS.TASK_STATE_PASSED : TASK_STATUS.TASK_STATE_ACCEPTED
  return getTaskById(id)?.status ?? unknown
}

/** The accepted main task; the latest one if there are several. */
export const getMainTask = (): TaskRecord | null =>
  accepted().findLast(({ config }) => config.type === TASK_TYPE.TASK_MAINLINE) ?? null

const isOf = (row: Partial<TaskRow> | undefined, type: number, subType?: number): boolean =>
  row?.type === type && (subType === undefined || row.subType === subType)

export const getAllTaskByType = (type: number, subType?: number): TaskRecord[] =>
  accepted().filter(({ config }) => isOf(config, type, subType))

/** All finished tasks of a type; if `sorted`, in ascending order of quality. */
export function getAllFinishTaskByType(type: number, subType?: number, sorted = false): TaskRow[] {
  const rows = finished()
    .map(getTaskConfigById)
    .filter(row => row !== undefined && isOf(row, type, subType)) as TaskRow[]
  return sorted ? rows.sort((a, b) => (a.quality ?? 0) - (b.quality ?? 0)) : rows
}
