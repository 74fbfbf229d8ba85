// The rewards of activities: what each asks for, how far a player has come, and the claim. When activities run
// stands in `schedule.ts`.
import { table } from '../content/tables'
import { ProtoId } from '../protocol/ids'
import { holds, skipsTime } from '../src/activities/state/openRules'
import type { SubActiveRow } from '../src/activities/tables'
import { ACTIVE_STATUS, COST_MONEY_TYPE } from '../src/config/enums'
import { giveAll, needRoomFor } from './features/bag'
import type { Game } from './Game'
import { charge } from './price'
import { Refusal } from './Refusal'
import { activityOf, runOf } from './schedule'
import { openDay } from './world/calendar'
import type { Player } from './world/Player'
import { needSystem, standingOf } from './world/rules'

/** What a player has done in one run of an activity. */
interface Part {
  /** The run, by its begin. */
  since: number
  /** What was counted, in all and on the last day on which it was. */
  counts?: Record<string, Tally>
  /** Rewards claimed or bought. */
  got?: Record<string, Tally>
}
interface Tally {
  all: number
  day: number
  today: number
}
declare module './Role' {
  interface Role {
    activities?: Record<string, Part>
  }
}
declare module './Store' {
  interface Kept {
    /** Rewards of which there are only so many for all players together. */
    places?: Record<string, { since: number; got: Record<string, number> }>
  }
}
declare module './feature' {
  interface Feature {
    /**
     * What rewards of activities can ask for, by the name that their rows have in `conditionMagic`: a measure of the
     * player, or 'counted' for what `count` counts while the activity runs.
     */
    conditions?: Record<string, 'counted' | ((player: Player) => number)>
  }
}

// ---- how far somebody has come ----

/** The player has done it once more, or so many times. */
export function count(player: Player, what: string, by = 1): void {
  if (player.isBot) return
  for (const activity of asking(what)) {
    const part = partOf(player, activity)
    if (part) add(player.game, (part.counts ??= {}), what, by)
  }
  look(player, what)
}

/** What a measure tells may have changed: who can claim something now hears of it. */
export function look(player: Player, what: string): void {
  if (player.isBot) return
  const told = heard.get(player) ?? new Set()
  heard.set(player, told)
  for (const activity of asking(what))
    for (const reward of rewardsOf(activity)) {
      if (reward.conditionMagic !== what || told.has(reward.id)) continue
      if (statusOf(player, reward) !== ACTIVE_STATUS.Active_CanGet) continue
      told.add(reward.id)
      player.send(ProtoId.S_205, {
        strValue: activity,
        strValue2: reward.id,
        intValue: ACTIVE_STATUS.Active_CanGet,
      })
    }
}
/** What each player was told that it can claim. */
const heard = new WeakMap<Player, Set<string>>()
export const forget = (player: Player): void => void heard.delete(player)

const rewards = [...table('OpenSvrSubActiveCfg'), ...table('OperaSubActiveCfg')]
export const rewardsOf = (activity: string): SubActiveRow[] => rewards.filter(({ pid }) => pid === activity)
/** The activities with rewards that ask for something, by its name. */
const askers = new Map<string, Set<string>>()
for (const { pid, conditionMagic = '' } of rewards)
  askers.set(conditionMagic, new Set([...(askers.get(conditionMagic) ?? []), pid]))
const asking = (what: string): Iterable<string> => askers.get(what) ?? []

/** The player's part in the run of now; nothing when there is none. */
function partOf({ game, role }: Player, activity: string): Part | undefined {
  const run = runOf(game, activity)
  if (!run) return undefined
  role.activities ??= {}
  const known = role.activities[activity]
  if (known?.since === run.start) return known
  return (role.activities[activity] = { since: run.start })
}

function add({ today: day }: Game, tallies: Record<string, Tally>, name: string, by: number): void {
  const { all = 0, day: last, today = 0 } = tallies[name] ?? {}
  tallies[name] = { all: all + by, day, today: (last === day ? today : 0) + by }
}
/** So often in the whole run, or today where the reward comes anew each day. */
function tallyOf({ today: day }: Game, tally: Tally | undefined, isDaily: boolean): number {
  if (!isDaily) return tally?.all ?? 0
  return tally?.day === day ? tally.today : 0
}

/** Bought with coins: the kind and the price stand where others have how much it takes. */
const coins: Record<number, COST_MONEY_TYPE> = { 1: COST_MONEY_TYPE.GOLD_ALL, 2: COST_MONEY_TYPE.MONEY_ALL }
const bought = ['buyGold', 'buyMoney']
const isBought = ({ conditionMagic }: SubActiveRow): boolean => bought.includes(conditionMagic ?? '')
const isDaily = ({ personDayCount }: SubActiveRow): boolean => Boolean(personDayCount)

/** What the reward counts, as far as the player has come; for what is bought, how often it was. */
export function progressOf(player: Player, reward: SubActiveRow): number {
  const { game } = player
  const { pid, id, conditionMagic = '' } = reward
  const part = partOf(player, pid)
  if (isBought(reward)) return tallyOf(game, part?.got?.[id], isDaily(reward))
  if (conditionMagic === 'buyCountCondition')
    return rewardsOf(pid)
      .filter(isBought)
      .reduce((sum, { id }) => sum + (part?.got?.[id]?.all ?? 0), 0)
  const condition = game.features.all.find(({ conditions }) => conditions?.[conditionMagic])?.conditions?.[
    conditionMagic
  ]
  if (typeof condition === 'function') return condition(player)
  return tallyOf(game, part?.counts?.[conditionMagic], isDaily(reward))
}

/** How often it can be had; 0 without a limit. */
function limitOf(reward: SubActiveRow): number {
  const { receiveCount, personCount, personDayCount } = reward
  return receiveCount || personCount || personDayCount || (isBought(reward) ? 0 : 1)
}
const placesTaken = (game: Game, { pid, id }: SubActiveRow): number => {
  const places = game.store.kept.places?.[pid]
  return places && places.since === runOf(game, pid)?.start ? (places.got[id] ?? 0) : 0
}

/** An `ACTIVE_STATUS`. What can be bought is never due. */
export function statusOf(player: Player, reward: SubActiveRow): ACTIVE_STATUS {
  const { Active_HasGet, Active_CanGet, Active_NotGet } = ACTIVE_STATUS
  const { game } = player
  const { pid, id, conditionMagicPars, receiveCount } = reward
  const mine = tallyOf(game, partOf(player, pid)?.got?.[id], isDaily(reward))
  const limit = limitOf(reward)
  // of what there is once for everybody, nobody takes two
  const isGone = receiveCount ? placesTaken(game, reward) >= limit || (!isBought(reward) && mine > 0) : false
  if (isGone || (limit && !receiveCount && mine >= limit)) return Active_HasGet
  if (isBought(reward) || !isShown(player, reward)) return Active_NotGet
  const target = Number(conditionMagicPars?.[0]?.[0] ?? 1)
  return progressOf(player, reward) >= target ? Active_CanGet : Active_NotGet
}
function isShown({ game }: Player, { showCondition }: SubActiveRow): boolean {
  const [day = 0, lives = 0] = showCondition?.split(',').map(Number) ?? []
  return openDay(game) >= day && lives <= 0
}

// ---- asking and claiming ----

/** The activity runs, and is open to the player. */
export function mayJoin(player: Player, id: string): boolean {
  const activity = activityOf(id)
  if (!activity) return false
  const isListed = runOf(player.game, id) !== undefined || skipsTime(activity)
  return isListed && (activity.openType === undefined || holds(activity, standingOf(player)))
}
export function needActivity(player: Player, id: string): void {
  if (!mayJoin(player, id)) throw new Refusal('e_closed')
  const group = activityOf(id)?.hdId
  const button = table('SysOpenCfg').find(
    ({ activityId }) => activityId !== undefined && activityId === group,
  )
  if (button) needSystem(player, button.id)
}

/** All rewards of an activity, with how far the player has come. */
export function panelOf(player: Player, id: string) {
  needActivity(player, id)
  const all = rewardsOf(id)
  const first = all.find(reward => !isBought(reward))
  return {
    id,
    count: String(first ? progressOf(player, first) : 0),
    time: Math.max(0, (runOf(player.game, id)?.end ?? 0) - player.game.date()),
    list: all.map(reward => ({
      id: reward.id,
      status: statusOf(player, reward),
      count: progressOf(player, reward),
      totalCount: isBought(reward) ? limitOf(reward) : 0,
    })),
  }
}

export const claimable = (player: Player, id: string): string[] =>
  mayJoin(player, id)
    ? rewardsOf(id).flatMap(reward =>
        statusOf(player, reward) === ACTIVE_STATUS.Active_CanGet ? reward.id : [],
      )
    : []

/** Some rewards are a thing for each job, with "#" between them. */
const ofJob = ({ role }: Player, item: string): string =>
  item.includes('#') ? (item.split('#')[role.job] ?? '') : item

/** Hands out a reward that was earned, or sells it. */
export function claim(player: Player, id: string, rewardId: string): void {
  needActivity(player, id)
  const { game } = player
  const reward = rewardsOf(id).find(one => one.id === rewardId)
  const part = partOf(player, id)
  if (!reward || !part) throw new Refusal('e_closed')
  const status = statusOf(player, reward)
  if (status === ACTIVE_STATUS.Active_HasGet) throw new Refusal('e_got')
  const things = (reward.awardMagicPars ?? []).map(([item, count]) => [ofJob(player, item), count] as const)
  needRoomFor(player, things)
  if (isBought(reward)) {
    const [kind, price] = (reward.conditionMagicPars?.[0] ?? []).map(Number)
    const purse = coins[kind ?? 0]
    // what costs money goes the way of payments
    if (!purse || !price || !isShown(player, reward)) throw new Refusal('e_notget')
    charge(player, { coins: price, kind: purse })
  } else if (status !== ACTIVE_STATUS.Active_CanGet) throw new Refusal('e_notget')
  add(game, (part.got ??= {}), rewardId, 1)
  if (reward.receiveCount) take(game, reward, part.since)
  giveAll(player, things)
  heard.get(player)?.delete(rewardId)
  if (isBought(reward)) look(player, 'buyCountCondition')
}
function take(game: Game, { pid, id }: SubActiveRow, since: number): void {
  const { kept } = game.store
  const places = kept.places?.[pid]
  const got = places?.since === since ? places.got : {}
  kept.places = { ...kept.places, [pid]: { since, got: { ...got, [id]: (got[id] ?? 0) + 1 } } }
}
