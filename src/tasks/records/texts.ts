// What one reads of a task: a template of its row, filled with what its condition has to tell.
import { DataManager } from '../../config/DataManager'
import { format } from '../../config/Lang'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import type { TaskRow } from '../tables'
import { TASK_STATUS, TASK_TYPE } from './taskConst'

/** How far the task is: for each of its conditions, or one number. */
export type Progress = number | readonly number[]
type Pars = TaskRow['finishConditionPars']
type Tell = (count: Progress, pars: Pars) => unknown[]

const monster = (id: string | number = ''): string => DataAPI.getMonsterData(id)?.name ?? String(id)
const map = (id: string | number = ''): string => DataManager.getData('MapCfg', id)?.name ?? String(id)

const ofFirst: Tell = (count, [most = 0]) => [count, most, 0]
const ofSecond: Tell = (count, [, most = 1]) => [count, most, 0]
const ofOne: Tell = count => [count, 1, 0]

const conditions: Record<string, Tell> = {
  killMons: (count, [id, most]) => [monster(id), count, most],
  f_CollectItem: (count, [, most, , id]) => [monster(id), count, most],
  f_IntoMap: (count, [, id]) => [map(id), count, id],
  f_EquipJieLingCount: (count, [, , most]) => [count, most],
  xsBossTask: (count, [, most = 0]) => [count, most],
  f_FinishJnBossTask: ofSecond,
  f_SumRecycle: ofSecond,
  f_KillKuFuMonster: ofSecond,
  f_PutOnEquipNum: ofSecond,
  f_KillBossAnyMonster: ofOne,
  f_TalentGemJh: ofOne,
  checkBangPai: ofOne,
  f_FinishTaskAllNum: (count, pars) => [count, pars.length ? pars.length - 1 : 1, 0],
  f_RingPutOnEquip: (count, [, rings = '']) => [count, String(rings).split('#').length, 0],
  f_KuafuBaGuaCount: (count, [most = 0]) => [Number(most) - Number(String(count)), 0],
}

/** What a condition has to tell, in the order in which templates ask for it. */
export function getTaskConditions(count: Progress, condition = '', pars: Pars = []): unknown[] {
  const tell = Object.hasOwn(conditions, condition) ? conditions[condition] : undefined
  return (tell ?? ofFirst)(count, pars)
}

const silent: readonly unknown[] = [TASK_TYPE.TASK_RECYCLE, TASK_TYPE.TASK_EVERYDAY, TASK_TYPE.TASK_ESCORT]

/** What is to be done, or where to go when all is done. */
export function getTaskText(row: Partial<TaskRow>, status: number, count: Progress = 0): string {
  if (silent.includes(row.type) || status === TASK_STATUS.TASK_STATE_CAN_ACCEPT) return ''
  const isThere = !!row.rmap && row.rmap === GameAPI.curMapId
  if (status !== TASK_STATUS.TASK_STATE_COMPLETE) {
    const template = (isThere ? row.other : row.desc) ?? ''
    return format(template, ...getTaskConditions(count, row.finishCondition, row.finishConditionPars))
  }
  const template = isThere ? row.other2 : row.completeDesc
  if (!row.relayNpcId) return template || `${row.name}error`
  const npc = DataManager.getData('NpcCfg', row.relayNpcId)
  return format(template ?? '', npc?.name ?? row.relayNpcId)
}

const shown: readonly unknown[] = [
  TASK_TYPE.TASK_MAINLINE,
  TASK_TYPE.TASK_BRANCH,
  TASK_TYPE.TASK_CHUMO,
  TASK_TYPE.TASK_RICHANG,
  TASK_TYPE.TASK_ZSBOSS,
  TASK_TYPE.TASK_WEEK,
]
/** Whether tasks of that type stand in the lists of the main screen. */
export const checkTaskShow = (type: number | undefined): boolean => shown.includes(type)
