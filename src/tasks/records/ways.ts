// What a task leads to: its place, its window, or the townsperson who takes it back.
import { ProtoId } from '../../../protocol/ids'
import { CmdUtils, type Command } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import type { TaskRecord } from '../../world/player/SelfData'
import type { TaskRow } from '../tables'
import { getTaskById } from './records'
import { TASK_STATUS, TASK_TYPE } from './taskConst'

/** One that the player has accepted, or the bare row of any. */
export type Task = TaskRecord | TaskRow

const rowOf = (task: Task): Partial<TaskRow> => ('config' in task ? task.config : task)

export function getTaskCmd(task: Task | null | undefined): Command | undefined {
  if (!task) return undefined
  const row = rowOf(task)
  const status = 'config' in task ? task.status : undefined
  const isThere = !!row.rmap && row.rmap === GameAPI.curMapId
  if (status === TASK_STATUS.TASK_STATE_COMPLETE) {
    const command = isThere ? row.commitcmd1 : row.commitcmd
    if (command) return command
    if (row.relayNpcId) return ['npc', row.relayNpcId]
    MyLog.log('任务命令为空', row.id)
    return undefined
  }
  if (row.taskQuickWay && status !== TASK_STATUS.TASK_STATE_CAN_ACCEPT) return undefined
  const command = isThere ? row.docmd1 : row.docmd
  if (command) return command
  const [first] = row.finishConditionPars ?? []
  if (row.finishCondition === 'killMons') return ['monster', first]
  return row.finishCondition === 'f_CollectItem' ? ['collect', first] : undefined
}

export function doTaskAction(task: Task | null | undefined): void {
  const command = getTaskCmd(task)
  if (task && command?.[0] === 'committask') commitTask(task)
  else CmdUtils.doCmd(command)
}
export const doTaskById = (id: string): void => doTaskAction(getTaskById(id))

/** Those of which the server hasn't answered yet. After a broken line it tells new ones. */
const handedIn = new WeakSet<Task>()

/** Hands it in, once: it may do so by itself as the player presses. The server answers with S_482, or S_485 for a branch task. */
export function commitTask(task: Task): void {
  if (handedIn.has(task)) return
  handedIn.add(task)
  const answered = () => void handedIn.delete(task)
  const { id = '', type } = rowOf(task)
  if (type === TASK_TYPE.TASK_BRANCH) NetAPI.sendMsgCallBack(ProtoId.C_485, { id, type }, answered)
  else NetAPI.sendMsgCallBack(ProtoId.C_482, { id }, answered)
}
