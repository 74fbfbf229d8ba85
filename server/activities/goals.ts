// The goals of a server's first seven days (七日成神). Their tasks finish by themselves; this file gives the rewards.
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ACTIVE_IDS } from '../../src/config/enums'
import { TASK_TYPE } from '../../src/tasks/records/taskConst'
import { mayJoin, needActivity } from '../base/activities'
import { giveAll, needRoomFor, type Share } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import { assignTasks } from '../tasks/records'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    /** The ids of the claimed rewards: of single goals, and for a number of goals. */
    sevenDays?: Record<Kind, readonly number[]>
  }
}
type Kind = 'goals' | 'prizes'

/** The id of the activity. */
const id = ACTIVE_IDS.Activity_qrfs
const goals = table('SevenDayBeGodCfg')
/** The rewards for a number of claimed goals. */
const prizes = table('SevenDayBeGodListCfg')
const tasks = goals.flatMap(({ taskId = [] }) => taskId)
/** The kinds of rewards by their type in C_227. */
const kinds: Record<number, Kind> = { 1: 'goals', 2: 'prizes' }
const CLAIMED = 1

const claimed = ({ role }: Player): Record<Kind, readonly number[]> =>
  role.sevenDays ?? { goals: [], prizes: [] }

function isReached(player: Player, kind: Kind, rewardId: number): boolean {
  if (kind === 'goals') {
    const { taskId = [] } = findRow('SevenDayBeGodCfg', rewardId) ?? {}
    return taskId.every(task => player.role.doneTasks?.includes(task))
  }
  const { taskType, tssknum = Number.POSITIVE_INFINITY } = findRow('SevenDayBeGodListCfg', rewardId) ?? {}
  const claimedGoals = claimed(player).goals
  return goals.filter(goal => goal.taskType === taskType && claimedGoals.includes(goal.id)).length >= tssknum
}
const rewardOf = (kind: Kind, rewardId: number): Share | undefined =>
  findRow(kind === 'goals' ? 'SevenDayBeGodCfg' : 'SevenDayBeGodListCfg', rewardId)?.itemCommon

function markClaimed(player: Player, kind: Kind, rewardId: number): void {
  const before = claimed(player)
  player.role.sevenDays = { ...before, [kind]: [...before[kind], rewardId] }
}

function stateOf(player: Player) {
  const rewardsClaimed = claimed(player)
  const listOf = (kind: Kind, taskType: number) =>
    (kind === 'goals' ? goals : prizes)
      .filter(row => row.taskType === taskType && rewardsClaimed[kind].includes(row.id))
      .map(row => ({ id: row.id, isClaimed: CLAIMED }))
  return {
    firstGoals: listOf('goals', TASK_TYPE.TASK_SEVENDAYGOD1),
    secondGoals: listOf('goals', TASK_TYPE.TASK_SEVENDAYGOD2),
    firstPrizes: listOf('prizes', TASK_TYPE.TASK_SEVENDAYGOD1),
    secondPrizes: listOf('prizes', TASK_TYPE.TASK_SEVENDAYGOD2),
    time: mayJoin(player, id) ? (runOf(player.game, id)?.end ?? 0) - player.game.date() : 0,
  }
}

/** Starts the tasks of the goals at once: monsters count even before the player's level opens the page. */
function startTasks(player: Player): void {
  if (!player.isBot && runOf(player.game, id)) assignTasks(player, tasks)
}

export default feature({
  ready: startTasks,

  /** The unclaimed rewards: first those of single goals, since they count for the others. */
  earned(player, activity, isOver) {
    if (activity !== id || !isOver) return []
    const things: Share[] = []
    for (const kind of ['goals', 'prizes'] as const)
      for (const { id: rewardId } of kind === 'goals' ? goals : prizes) {
        const thing = rewardOf(kind, rewardId)
        if (!thing || claimed(player)[kind].includes(rewardId) || !isReached(player, kind, rewardId)) continue
        markClaimed(player, kind, rewardId)
        things.push(thing)
      }
    return things
  },

  requests: {
    /** Asks for the claimed rewards and the remaining time. */
    [ProtoId.C_226]: stateOf,
    /** Claims the reward of a goal (type 1) or for a number of goals (type 2). */
    [ProtoId.C_227](player, { id: rewardId, type }) {
      needActivity(player, id)
      const kind = kinds[type]
      const thing = kind && rewardOf(kind, rewardId)
      if (!thing) throw new Refusal('e_param')
      if (claimed(player)[kind].includes(rewardId)) throw new Refusal('e_got')
      if (!isReached(player, kind, rewardId)) throw new Refusal('e_notget')
      needRoomFor(player, [thing])
      markClaimed(player, kind, rewardId)
      giveAll(player, [thing])
      player.send(ProtoId.S_226, stateOf(player))
      return null
    },
  },
})
