// The daily goals (每日目标): each goal gives points, and the points give rewards.
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { GoalReward, type GoalRewardRow, type GoalRow } from '../../src/activities/hall/tables'
import { ATT } from '../../src/config/ATT'
import { giveAll, needRoomFor, type Share } from '../base/goods/bag'
import { sendUnclaimed } from '../base/goods/mail'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { tell } from '../world/attributes'
import type { Player } from '../world/Player'
import { isOpen, needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** The character's progress today: the number of each deed, and the ids of the claimed rewards. */
    activeness?: { done: Record<string, number>; claimed: number[] }
  }
}

const SYSTEM = 'so_mubiao'
const goals = table('HuoyueduCfg')
const rewards = table('HuoyueduRewardCfg')
/** The deeds that goals count. */
const countedDeeds = new Set(goals.map(({ asks }) => String(asks)))

const doneOf = ({ role }: Player, { asks }: GoalRow): number => role.activeness?.done[asks] ?? 0
const points = (player: Player): number =>
  goals.reduce((sum, goal) => (doneOf(player, goal) >= goal.count ? sum + goal.reward : sum), 0)
function statusOf(player: Player, { id, score }: GoalRewardRow): GoalReward {
  if (player.role.activeness?.claimed.includes(id)) return GoalReward.CLAIMED
  return points(player) >= score ? GoalReward.WAITS : GoalReward.NOT_REACHED
}
/** The rewards for daily goals that the player can claim now. */
export const waitingRewards = (player: Player): GoalRewardRow[] =>
  rewards.filter(reward => statusOf(player, reward) === GoalReward.WAITS)
const thingsOf = ({ itemId }: GoalRewardRow): Share[] => itemId.map(([item, count]) => [item, Number(count)])

function countForGoals(player: Player, deed: string, by = 1): void {
  if (player.isBot || !countedDeeds.has(deed)) return
  const { role } = player
  const before = points(player)
  const { done, claimed } = role.activeness ?? { done: {}, claimed: [] }
  role.activeness = { done: { ...done, [deed]: (done[deed] ?? 0) + by }, claimed }
  const now = points(player)
  if (now === before) return
  tell(player, { [ATT.attr_huoyuedu]: now })
  if (waitingRewards(player).length) player.send(ProtoId.S_874, { isWaiting: 1 })
}

/** Counts today's visit. */
const countVisit = (player: Player): void => player.game.announce('counted', player, 'visits', 1)

export default feature({
  record: player => ({ totalHuoYueDu: points(player) }),
  newDay(player) {
    if (isOpen(player, SYSTEM)) sendUnclaimed(player, '每日目标', waitingRewards(player).flatMap(thingsOf))
    delete player.role.activeness
  },
  ready(player) {
    if (!player.role.activeness?.done.visits) countVisit(player)
  },
  counted: countForGoals,
  // some goals count successful requests: their deed is the id of the request
  asked: (player, id) => countForGoals(player, String(id)),

  requests: {
    /** Reports that the window of the activities was opened. The client knows its contents. */
    [ProtoId.C_101]: () => null,
    /** Asks for the progress of all goals. */
    [ProtoId.C_772]: player => ({
      list: goals
        .filter(({ system }) => !system || isOpen(player, system))
        .map(goal => ({ id: goal.id, done: Math.min(goal.count, doneOf(player, goal)) })),
    }),
    /** Asks for the state of the rewards. */
    [ProtoId.C_773]: player => ({
      list: rewards.map(reward => ({ id: reward.id, status: statusOf(player, reward) })),
    }),
    /** Claims a reward. */
    [ProtoId.C_771](player, { id }) {
      needSystem(player, SYSTEM)
      const reward = findRow('HuoyueduRewardCfg', id)
      if (!reward) throw new Refusal('e_param')
      const status = statusOf(player, reward)
      if (status === GoalReward.CLAIMED) throw new Refusal('e_got')
      if (status === GoalReward.NOT_REACHED) throw new Refusal('e_notget')
      const things = thingsOf(reward)
      needRoomFor(player, things)
      const { done, claimed } = player.role.activeness ?? { done: {}, claimed: [] }
      player.role.activeness = { done, claimed: [...claimed, id] }
      giveAll(player, things)
      return null
    },
  },
})
