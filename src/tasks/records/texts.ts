// The texts of tasks: templates of the design table, filled with the names and the progress of the conditions.
import { DataManager } from '../../config/DataManager'
import { format } from '../../config/Lang'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import type { TaskRow } from '../tables'
import { TASK_STATUS, TASK_TYPE } from './taskConst'

/** The progress of each condition in a list, or a single number. */
export type Progress = number | readonly number[]
type Pars = TaskRow['finishConditionPars']
/**
 * Returns the values for a template's placeholders, in their order. Most templates have two, for the progress and the
 * needed number; one more is filled with 0.
 */
type Formatter = (count: Progress, pars: Pars) => unknown[]

const monsterName = (id: string | number = ''): string => DataAPI.getMonsterData(id)?.name ?? String(id)
const mapName = (id: string | number = ''): string => DataManager.getData('MapCfg', id)?.name ?? String(id)

const progressOfFirst: Formatter = (count, [needed = 0]) => [count, needed, 0]
const progressOfSecond: Formatter = (count, [, needed = 1]) => [count, needed, 0]
const progressOfOne: Formatter = count => [count, 1, 0]

/** The conditions with other values or parameters than `progressOfFirst`. */
const conditions: Record<string, Formatter> = {
  killMons: (count, [id, needed]) => [monsterName(id), count, needed],
  f_CollectItem: (count, [, needed, , id]) => [monsterName(id), count, needed],
  f_IntoMap: (count, [, id]) => [mapName(id), count, id],
  f_EquipJieLingCount: (count, [, , needed]) => [count, needed],
  xsBossTask: (count, [, needed = 0]) => [count, needed],
  f_FinishJnBossTask: progressOfSecond,
  f_SumRecycle: progressOfSecond,
  f_KillKuFuMonster: progressOfSecond,
  f_PutOnEquipNum: progressOfSecond,
  f_KillBossAnyMonster: progressOfOne,
  f_TalentGemJh: progressOfOne,
  checkBangPai: progressOfOne,
  f_FinishTaskAllNum: (count, pars) => [count, pars.length ? pars.length - 1 : 1, 0],
  f_RingPutOnEquip: (count, [, rings = '']) => [count, String(rings).split('#').length, 0],
  // what is left to do; `String` also reads the progress from a list with one number
  f_KuafuBaGuaCount: (count, [needed = 0]) => [Number(needed) - Number(String(count)), 0],
}

/** The values for the placeholders of a task's text, in their order. */
export function getTaskConditions(count: Progress, condition = '', pars: Pars = []): unknown[] {
  const formatter = Object.hasOwn(conditions, condition) ? conditions[condition] : undefined
  return (formatter ?? progressOfFirst)(count, pars)
}

const typesWithoutText: readonly unknown[] = [
  TASK_TYPE.TASK_RECYCLE,
  TASK_TYPE.TASK_EVERYDAY,
  TASK_TYPE.TASK_ESCORT,
]

/** The text that says what the player has to do, or where he can hand in a finished task. */
export function getTaskText(row: Partial<TaskRow>, status: number, count: Progress = 0): string {
  if (typesWithoutText.includes(row.type) || status === TASK_STATUS.TASK_STATE_CAN_ACCEPT) return ''
  const isOnTaskMap = !!row.rmap && row.rmap === GameAPI.curMapId
  if (status !== TASK_STATUS.TASK_STATE_COMPLETE) {
    const template = (isOnTaskMap ? row.other : row.desc) ?? ''
    return format(template, ...getTaskConditions(count, row.finishCondition, row.finishConditionPars))
  }
  const template = isOnTaskMap ? row.other2 : row.completeDesc
  if (!row.relayNpcId) return template || `${row.name}error`
  const npc = DataManager.getData('NpcCfg', row.relayNpcId)
  return format(template ?? '', npc?.name ?? row.relayNpcId)
}

const listedTypes: readonly unknown[] = [
  TASK_TYPE.TASK_MAINLINE,
  TASK_TYPE.TASK_BRANCH,
  TASK_TYPE.TASK_CHUMO,
  TASK_TYPE.TASK_RICHANG,
  TASK_TYPE.TASK_ZSBOSS,
  TASK_TYPE.TASK_WEEK,
]
/** Whether tasks of a type are in the task list of the main screen. */
export const checkTaskShow = (type: number | undefined): boolean => listedTypes.includes(type)
