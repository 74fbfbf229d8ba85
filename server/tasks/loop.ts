// The daily loop task (除魔): a few tasks to kill demons, one after the other, with increasing rewards. The server
// chooses them at random.
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { parseItemCount } from '../../src/forging/itemCounts'
import { TASK_STATUS, TASK_TYPE } from '../../src/tasks/records/taskConst'
import type { TaskRow } from '../../src/tasks/tables'
import { anyOf } from '../base/dice'
import { giveAll } from '../base/goods/bag'
import { sendUnclaimed } from '../base/goods/mail'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { totalsOf } from '../payment/totals'
import type { Player } from '../world/Player'
import { endForToday, needDone, removeTask, reward, setProgress, statusOf, suitsLevel } from './records'

declare module '../base/Role' {
  interface Role {
    loop?: {
      /** The number of tasks finished today. */
      done: number
      /** The id of the task that is offered, or that the player has accepted. */
      next?: string
      /** The claimed rewards for all tasks of the day, as bits: 1 is the normal one, 2 the one for paying players. */
      claimed: number
    }
  }
}

/** The entry in the task list that leads to the loop task. */
const ENTRY_TASK = 'chumo'
/** The function of an NPC that opens the window of the loop task. */
const REWARD_WINDOW = 'f_loop'
/** The bit of the reward for everybody in `claimed`. */
const NORMAL_REWARD = 1
/** The bit of the reward for players who have paid today. */
const PAYING_REWARD = 2

/** A value of the table of settings for the loop task. */
const setting = (id: string): string => String(findRow('TaskLoopParCfg', id)?.value ?? '')
const tasksPerDay = (): number => Number(setting('finishTimes'))

const loopOf = ({ role }: Player) => (role.loop ??= { done: 0, claimed: 0 })

const rewardItems = (kind: number) =>
  setting(kind === PAYING_REWARD ? 'appendItemsDouble' : 'appendItems')
    .split(';')
    .map(parseItemCount)
/** The rewards for all tasks of the day that the player can claim now. */
function claimableRewards(player: Player): number[] {
  const { done, claimed } = loopOf(player)
  const kinds = totalsOf(player).realToday > 0 ? [NORMAL_REWARD, PAYING_REWARD] : [NORMAL_REWARD]
  return done < tasksPerDay() ? [] : kinds.filter(kind => !(claimed & kind))
}

/** The player's current or next task, or undefined if he has finished all of the day. */
function nextTask(player: Player): TaskRow | undefined {
  const loop = loopOf(player)
  if (loop.done >= tasksPerDay()) return undefined
  const current = findRow('TaskCfg', loop.next ?? '')
  // an accepted task stays; one that was only offered is replaced if it no longer suits the player's level
  if (current && (player.role.tasks?.[current.id] !== undefined || suitsLevel(player, current)))
    return current
  const all = table('TaskCfg').filter(task => task.type === TASK_TYPE.TASK_CHUMO && suitsLevel(player, task))
  const next = anyOf(player.game, all)
  if (!next) throw new Refusal('e_level')
  loop.next = next.id
  return next
}

function stateOf(player: Player) {
  const next = nextTask(player)
  const { done, claimed } = loopOf(player)
  const progress = next && player.role.tasks?.[next.id]
  const status = next && progress !== undefined ? statusOf(next, progress) : TASK_STATUS.TASK_STATE_CAN_ACCEPT
  const tasksLeft = tasksPerDay() - done
  return { id: next?.id ?? '', status, count: tasksLeft, isUse: claimed }
}

/** Returns the player's current or next task, and throws a `Refusal` if it isn't the requested one. */
function needNext(player: Player, id: string): TaskRow {
  const next = nextTask(player)
  if (next?.id !== id) throw new Refusal('e_fail')
  return next
}

/** Whether the player can hand in a finished loop task at this NPC. */
const canHandInAt = ({ role: { tasks = {}, loop } }: Player, npcId: string): boolean => {
  const task = findRow('TaskCfg', loop?.next ?? '')
  const progress = tasks[task?.id ?? '']
  return (
    task?.relayNpcId === npcId &&
    progress !== undefined &&
    statusOf(task, progress) === TASK_STATUS.TASK_STATE_COMPLETE
  )
}

export default feature({
  expects: (player, npc) => (canHandInAt(player, npc) ? REWARD_WINDOW : undefined),
  newDay(player) {
    const { loop } = player.role
    if (!loop) return
    sendUnclaimed(player, '除魔', claimableRewards(player).flatMap(rewardItems))
    // the accepted task continues, and counts for the new day
    player.role.loop = { done: 0, claimed: 0, ...(loop.next && { next: loop.next }) }
  },

  requests: {
    [ProtoId.C_490]: stateOf,

    [ProtoId.C_488](player, { id }) {
      needNext(player, id)
      const { role } = player
      if (role.tasks?.[id] !== undefined) throw new Refusal('e_fail')
      role.tasks = { ...role.tasks, [id]: 0 }
      const { status, count } = stateOf(player)
      return { id, status, count, addCount: loopOf(player).done, totalcount: tasksPerDay() }
    },

    [ProtoId.C_489](player, { id }) {
      const task = needNext(player, id)
      const loop = loopOf(player)
      needDone(player, task)
      removeTask(player, task)
      const rate = Number(setting('awardRates').split(';')[loop.done] ?? 1)
      loop.done++
      delete loop.next
      reward(player, task, rate)
      setProgress(player, ENTRY_TASK, loop.done)
      return { id }
    },

    [ProtoId.C_491](player, { kind }) {
      const loop = loopOf(player)
      if (loop.done < tasksPerDay() || (kind !== NORMAL_REWARD && kind !== PAYING_REWARD))
        throw new Refusal('e_fail')
      if (loop.claimed & kind) throw new Refusal('e_got')
      if (!claimableRewards(player).includes(kind)) throw new Refusal('e_notget')
      giveAll(player, rewardItems(kind))
      loop.claimed |= kind
      // the entry stays in the task list until both rewards are claimed
      if (!claimableRewards(player).length) endForToday(player, ENTRY_TASK)
      return null
    },
  },
})
