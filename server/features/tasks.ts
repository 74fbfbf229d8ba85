// The tasks of a character: what it has taken on, how far it is, and what it gets for them.
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { TASK_STATUS } from '../../src/tasks/records/taskConst'
import type { TaskRow } from '../../src/tasks/tables'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import { Monster } from '../world/Monster'
import { Player } from '../world/Player'
import { give, needRoom } from './bag'
import { pay, teach } from './character'
import { isNear } from './travel'

declare module '../Role' {
  interface Role {
    /** How far each accepted task is. */
    tasks?: Record<string, number>
    /** The tasks that were handed in. */
    doneTasks?: string[]
  }
}

const { TASK_STATE_ACCEPTED: ACCEPTED, TASK_STATE_COMPLETE: COMPLETE } = TASK_STATUS
/** The client counts as arrived within ten cells of a townsperson. */
const REACH = 10

type Deed = 'killed' | 'gathered' | 'wore' | 'entered'
interface Condition {
  /** How often, or how much. */
  goal: (pars: TaskRow['finishConditionPars']) => number
  /** What counts, and the id that it must be; any, without one. */
  deed?: Deed
  id?: (pars: TaskRow['finishConditionPars']) => string | number | undefined
  /** What is read off the character. */
  now?: (player: Player) => number
}

const conditions: Record<string, Condition> = {
  /** To listen is enough. */
  talk: { goal: () => 0 },
  killMons: { deed: 'killed', id: ([monster]) => monster, goal: ([, count]) => Number(count) },
  f_CollectItem: { deed: 'gathered', id: ([, , , thing]) => thing, goal: ([, count]) => Number(count) },
  f_IntoMap: { deed: 'entered', id: ([, map]) => map, goal: () => 1 },
  checkPutOnEquip: { deed: 'wore', goal: ([count]) => Number(count) },
  checkLevel: { now: player => player.lv, goal: ([level]) => Number(level) },
}
const conditionOf = (task: TaskRow): Condition | undefined => conditions[task.finishCondition]

const goalOf = (task: TaskRow): number =>
  conditionOf(task)?.goal(task.finishConditionPars) ?? Number.POSITIVE_INFINITY
const statusOf = (task: TaskRow, count: number) => (count >= goalOf(task) ? COMPLETE : ACCEPTED)

/** Takes on all tasks that are due, and hands them back. */
function accept(player: Player): TaskRow[] {
  const { role, game } = player
  if (!game.settings.story) return []
  role.tasks ??= {}
  const { tasks, doneTasks = [] } = role
  const due = table('TaskCfg').filter(
    ({ id, after, needLv = 0 }) =>
      tasks[id] === undefined &&
      !doneTasks.includes(id) &&
      needLv <= role.lv &&
      (!after || doneTasks.includes(after)),
  )
  for (const task of due) tasks[task.id] = conditionOf(task)?.now?.(player) ?? 0
  return due
}

function offer(player: Player): void {
  for (const task of accept(player)) {
    const count = player.role.tasks?.[task.id] ?? 0
    const status = statusOf(task, count)
    player.send(ProtoId.S_487, { id: task.id, status })
    if (count) player.send(ProtoId.S_486, { id: task.id, status, index: 0, count })
  }
}

function progress(player: Player, isMet: (condition: Condition, task: TaskRow) => boolean | number): void {
  const { tasks } = player.role
  for (const [id, before] of Object.entries(tasks ?? {})) {
    const task = row('TaskCfg', id)
    const condition = task && conditionOf(task)
    if (!tasks || !task || !condition || before >= goalOf(task)) continue
    const met = isMet(condition, task)
    const count = Math.min(typeof met === 'number' ? met : before + Number(met), goalOf(task))
    if (count === before) continue
    tasks[id] = count
    player.send(ProtoId.S_486, { id, status: statusOf(task, count), index: 0, count })
  }
}

const did = (player: Player, deed: Deed, what: string): void =>
  progress(player, (condition, { finishConditionPars }) => {
    const wanted = condition.id?.(finishConditionPars)
    return condition.deed === deed && (wanted === undefined || String(wanted) === what)
  })

/** What `finishResult` names. Items need room in the bag before anything is given. */
const rewards: Record<string, (player: Player, pars: (string | number)[]) => void> = {
  e_AddExp: (player, [exp]) => teach(player, Number(exp)),
  e_AddBindMoney: (player, [coins]) => pay(player, 'bindMoney', Number(coins)),
  e_AddGold: (player, [coins]) => pay(player, 'gold', Number(coins)),
  e_AddItem: (player, [item, count]) => give(player, String(item), Number(count)),
  e_AddVocationItem: (player, [items, count]) =>
    give(player, String(items).split('#')[player.role.job] ?? '', Number(count)),
}
const isItem = (kind: string): boolean => kind === 'e_AddItem' || kind === 'e_AddVocationItem'

function handIn(player: Player, id: string): void {
  const { role } = player
  const task = row('TaskCfg', id)
  const count = role.tasks?.[id]
  if (!task || count === undefined || statusOf(task, count) !== COMPLETE) throw new Refusal('e_fail')
  const npc = row('NpcCfg', task.relayNpcId ?? '')
  if (npc && (npc.mapId !== player.place.map || !isNear(player, npc.initX, npc.initY, REACH)))
    throw new Refusal('e_far')
  needRoom(player, task.finishResult.filter(isItem).length)
  delete role.tasks?.[id]
  role.doneTasks = [...(role.doneTasks ?? []), id]
  for (const [i, kind] of task.finishResult.entries()) rewards[kind]?.(player, task.finishResultPars[i] ?? [])
}

export default feature({
  prepare(player) {
    accept(player)
    const { tasks = {}, doneTasks = [] } = player.role
    return {
      finishTaskList: doneTasks,
      acceptTaskList: Object.entries(tasks).flatMap(([id, count]) => {
        const task = row('TaskCfg', id)
        return task ? [{ id, status: statusOf(task, count), list: [{ intValue: 0, intValue2: count }] }] : []
      }),
    }
  },

  requests: {
    [ProtoId.C_482](player, { strValue: id }) {
      handIn(player, id)
      // the next task comes after the word that this one is done
      player.send(ProtoId.S_482, { id })
      offer(player)
    },
    [ProtoId.C_485](player, { strValue: id }) {
      handIn(player, id)
      player.send(ProtoId.S_485, { id })
      offer(player)
    },
  },

  killed(victim) {
    if (!(victim instanceof Monster)) return
    const hunters = new Set([...victim.harm].flatMap(([{ master }, harm]) => (harm > 0 ? [master] : [])))
    for (const hunter of hunters)
      if (hunter instanceof Player && !hunter.isBot) did(hunter, 'killed', String(victim.row.id))
  },
  did,
  arrived: player => did(player, 'entered', player.place.map),
  grew(player) {
    progress(player, ({ now }) => now?.(player) ?? false)
    offer(player)
  },
})
