// The rewards of activities: their conditions, each player's progress, and claiming them. `schedule.ts` decides when
// activities run.
import { findRow, table } from '../../content/tables'
import type { Body, Message } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import { BONUS, isForSale, priceOf } from '../../src/activities/offers/pay'
import { POINTS, readPoints } from '../../src/activities/offers/points'
import { ANY_REWARD } from '../../src/activities/state/anyReward'
import { meetsOpenRule } from '../../src/activities/state/openRules'
import type { Span } from '../../src/activities/state/windows'
import type { SubActiveRow } from '../../src/activities/tables'
import { ATT } from '../../src/config/ATT'
import { ACTIVE_STATUS } from '../../src/config/enums'
import { ofJob } from '../../src/core/ofJob'
import type { Game } from '../Game'
import { undelivered } from '../payment/orders'
import { isPaidBy, payFor } from '../payment/prices'
import type { Purchase, Sale } from '../payment/sales'
import { openDay } from '../world/calendar'
import type { Player } from '../world/Player'
import { needSystem, standingOf } from '../world/rules'
import { hasEditionSwitch } from './editions'
import { giveAll, needRoomFor, type Share } from './goods/bag'
import { handOut } from './goods/draws'
import { sendMail } from './goods/mail'
import { sell } from './goods/price'
import { attributeOf, changeAndTell } from './growth/attributes'
import { conditionOf, measure } from './measures'
import { perGame } from './perGame'
import { Refusal } from './Refusal'
import { activityOf, isOver, running, runOf } from './schedule'

/** A player's progress in one run of an activity. */
interface RunProgress {
  /** When the run began: it identifies the run. */
  since: number
  /** Counters by the name of the condition. */
  counts?: Record<string, Tally>
  /** How often each reward was claimed or bought, by its id. */
  got?: Record<string, Tally>
}
/** A counter for the whole run and for its last day. */
interface Tally {
  all: number
  /** The last day on which something was counted, and the count of that day. */
  day: number
  today: number
  /** The day counted before that one: rewards earned then may not have been sent yet. */
  before?: { day: number; count: number }
}
declare module './Role' {
  interface Role {
    activities?: Record<string, RunProgress>
  }
}
declare module '../disk/Store' {
  interface Kept {
    /** How often rewards with a limit for the whole server were claimed, by activity. */
    places?: Record<string, { since: number; got: Record<string, number> }>
    /** Activities that are over, but whose page can still be read, with their last run. */
    readable?: Record<string, Span>
  }
}
declare module '../feature' {
  interface Feature {
    /**
     * Rewards of an activity with its own records that the player has earned but not claimed by the end of the day or
     * of the activity. They are mailed, so the feature must note them as claimed.
     */
    earned?(player: Player, activity: string, isOver: boolean): readonly Share[]
    /**
     * The progress that the page of an activity shows, by the activity's id, if it is more than a number. `done` is the
     * progress towards the first reward.
     */
    counts?: Record<string, (player: Player, done: number) => string>
    /**
     * Activities whose rewards aren't in the tables, by their ids. The functions are only called while the activity
     * runs and is open to the player.
     */
    pages?: Record<string, ActivityBooks>
  }
}

/** An activity with its own records instead of rewards of the tables. */
export interface ActivityBooks {
  /** The content of its page. */
  panel?(player: Player, id: string): Body<Message<'OpenActivityPanelResponse'>>
  /** Whether the player can claim something now: the tab then has a red dot. */
  isDue?(player: Player, id: string): boolean
  /** Claims a reward that no table has. Prizes drawn from a wheel are handed out before this is called. */
  claim?(player: Player, rewardId: string, id: string): void
}
const pageOf = ({ features }: Game, id: string): ActivityBooks | undefined =>
  features.all.find(({ pages }) => pages && id in pages)?.pages?.[id]

// ---- progress ----

/** Counts something that a player has done, for all activities with rewards for it. */
export function countDeed(player: Player, what: string, by = 1): void {
  if (player.isBot) return
  player.game.announce('counted', player, what, by)
  for (const activity of activitiesWith(what)) {
    const progress = ensureProgress(player, activity)
    if (progress) addToTally(player.game, (progress.counts ??= {}), what, by)
  }
  showClaimable(player, what)
}
/** Counts something that counts only once a day for the rewards of activities, such as a login. */
export function countOncePerDay(player: Player, what: string): void {
  if (player.isBot) return
  const { game } = player
  for (const activity of activitiesWith(what)) {
    if (progressInRun(player, activity)?.counts?.[what]?.day === game.today) continue
    const progress = ensureProgress(player, activity)
    if (progress) addToTally(game, (progress.counts ??= {}), what, 1)
  }
  showClaimable(player, what)
}

/** Tells a player about newly earned rewards, after the condition `what` (or anything) has changed. */
export const showClaimable = (player: Player, what?: string): void =>
  showClaimableIn(player, what ? activitiesWith(what) : running(player.game).map(([id]) => id))

/** Tells a player about new rewards of activities with their own records, which anything that he does may earn. */
export const showClaimableOnPages = (player: Player): void =>
  showClaimableIn(
    player,
    activitiesWithPages(player.game).filter(id => runOf(player.game, id)),
  )
const activitiesWithPages = perGame(({ features }) =>
  features.all.flatMap(({ pages = {} }) => Object.keys(pages).filter(id => pages[id]?.isDue)),
)

function showClaimableIn(player: Player, activities: Iterable<string>): void {
  if (player.isBot) return
  const announced = announcedTo.get(player) ?? new Set()
  announcedTo.set(player, announced)
  for (const id of activities) {
    mailDue(player, id)
    const due = claimable(player, id)
    // an activity with its own records can have something to claim again and again
    if (!due.includes(ANY_REWARD)) announced.delete(nameOf(id, ANY_REWARD))
    for (const reward of due) {
      const name = nameOf(id, reward)
      if (announced.has(name)) continue
      announced.add(name)
      player.send(ProtoId.S_205, { id, reward, status: ACTIVE_STATUS.Active_CanGet })
    }
  }
}
/**
 * Mails the rewards that needn't be claimed. Absent players get them at their next login, or when the activity ends.
 */
function mailDue(player: Player, id: string): void {
  const due = mayJoin(player, id) ? dueOf(player, id).filter(({ isMailed }) => isMailed) : []
  for (const reward of due) {
    const name = activityOf(id)?.activeName ?? ''
    const letter = { title: `${name}奖励`, text: ['mail_reached', name] as const }
    noteClaimed(player, reward)
    sendMail(player.game, player.id, { ...letter, things: thingsOf(player, reward) })
  }
}

/** The claimable rewards that each player has already been told about. */
const announcedTo = new WeakMap<Player, Set<string>>()
const nameOf = (activity: string, reward: string): string => `${activity} ${reward}`
/** Has the player told again about all rewards that he can claim. */
export const forgetAnnounced = (player: Player): void => void announcedTo.delete(player)

const rewards = [...table('OpenSvrSubActiveCfg'), ...table('OperaSubActiveCfg')]
const byActivity = new Map<string, SubActiveRow[]>()
for (const reward of rewards) byActivity.set(reward.pid, [...(byActivity.get(reward.pid) ?? []), reward])
/** The rewards and offers that the tables have for an activity. */
export const rewardsOf = (activity: string): readonly SubActiveRow[] => byActivity.get(activity) ?? []
/** The activities with rewards for a condition, by the condition's name. */
const activitiesByCondition = new Map<string, Set<string>>()
for (const { pid, conditionMagic = '' } of rewards)
  activitiesByCondition.set(
    conditionMagic,
    new Set([...(activitiesByCondition.get(conditionMagic) ?? []), pid]),
  )
const activitiesWith = (what: string): Iterable<string> => activitiesByCondition.get(what) ?? []

/** The player's progress in the current run, if there is any. */
function progressInRun({ game, role }: Player, activity: string): RunProgress | undefined {
  const progress = role.activities?.[activity]
  return progress?.since === runOf(game, activity)?.start ? progress : undefined
}
/** The player's progress in the current run, created if necessary; `undefined` if the activity doesn't run. */
function ensureProgress(player: Player, activity: string): RunProgress | undefined {
  const run = runOf(player.game, activity)
  if (!run) return undefined
  const progress = progressInRun(player, activity) ?? { since: run.start }
  player.role.activities = { ...player.role.activities, [activity]: progress }
  return progress
}

function addToTally({ today: day }: Game, tallies: Record<string, Tally>, name: string, by: number): void {
  const last = tallies[name] ?? { all: 0, day, today: 0 }
  const tally =
    last.day === day ? last : { ...last, day, today: 0, before: { day: last.day, count: last.today } }
  tallies[name] = { ...tally, all: tally.all + by, today: tally.today + by }
}
/** The count of that day for a daily reward, else that of the whole run. */
function tallyOf(day: number, tally: Tally | undefined, { personDayCount }: SubActiveRow): number {
  if (!personDayCount) return tally?.all ?? 0
  if (tally?.day === day) return tally.today
  return tally?.before?.day === day ? tally.before.count : 0
}

/** How often a player has claimed or bought a reward: today if its limit is daily, else in this run. */
function timesGot(player: Player, reward: SubActiveRow, day = player.game.today): number {
  const { got = {} } = progressInRun(player, reward.pid) ?? {}
  // a player can have only one of two twins
  const ids = reward.twin ? [reward.id, reward.twin] : [reward.id]
  return ids.reduce((sum, id) => sum + tallyOf(day, got[id], reward), 0)
}

/** Activities whose purchases also count for this one. */
const contributorsTo = (activity: string): string[] =>
  table('OpenSvrActiveCfg').flatMap(({ id, giftToFuli }) => (giftToFuli === activity ? id : []))

/** How many points each offer counts towards the bonus of its activity, by the offer's id. */
const points = readPoints(findRow('HuoDongConstCfg', POINTS)?.value)
const activitiesWithPoints = new Set(rewards.flatMap(({ id, pid }) => (points.has(id) ? pid : [])))
/** What a purchase counts towards the bonus: its points, or 1 in activities without points. */
const worthOf = ({ id, pid }: SubActiveRow): number =>
  activitiesWithPoints.has(pid) ? (points.get(id) ?? 0) : 1

/** The player's progress towards a reward. */
function progressOf(player: Player, reward: SubActiveRow, day = player.game.today): number {
  const { game } = player
  const { pid, conditionMagic = '' } = reward
  const progress = progressInRun(player, pid)
  // a bonus for purchases: what all of them in this activity and its contributors are worth
  if (conditionMagic === BONUS)
    return [pid, ...contributorsTo(pid)]
      .flatMap(rewardsOf)
      .filter(isForSale)
      .reduce((sum, offer) => {
        const tally = progressInRun(player, offer.pid)?.got?.[offer.id]
        return sum + worthOf(offer) * tallyOf(day, tally, reward)
      }, 0)
  return conditionOf(game, conditionMagic) === 'counted'
    ? tallyOf(day, progress?.counts?.[conditionMagic], reward)
    : measure(player, conditionMagic)
}
/**
 * How often a player can have a reward; 0 if there is no limit. Offers have at most one of the two limits, and other
 * rewards can be claimed once. With `personDayCount` that is for each day, and `timesGot` counts only that day.
 */
function limitOf(reward: SubActiveRow): number {
  const { personCount, personDayCount } = reward
  return isForSale(reward) ? personCount || personDayCount || 0 : personCount || 1
}
/** How often a reward with a limit for the whole server was claimed in this run. */
function placesTaken(game: Game, { pid, id }: SubActiveRow): number {
  const places = game.store.kept.places?.[pid]
  return places && places.since === runOf(game, pid)?.start ? (places.got[id] ?? 0) : 0
}

/**
 * Whether a reward is claimed, claimable or neither. An offer for sale is never claimable. A reward that others have
 * claimed up to the limit for the whole server counts as claimed, too.
 */
function statusOf(player: Player, reward: SubActiveRow, day = player.game.today): ACTIVE_STATUS {
  const { Active_HasGet, Active_CanGet, Active_NotGet } = ACTIVE_STATUS
  const { conditionMagicPars, receiveCount } = reward
  const limit = limitOf(reward)
  if (limit && timesGot(player, reward, day) >= limit) return Active_HasGet
  if (isForSale(reward) || !isShown(player, reward)) return Active_NotGet
  if (receiveCount && placesTaken(player.game, reward) >= receiveCount) return Active_HasGet
  const target = Number(conditionMagicPars?.[0]?.[0] ?? 1)
  return progressOf(player, reward, day) >= target ? Active_CanGet : Active_NotGet
}
/**
 * Whether a reward is shown to the player: from a day of the server on, if he has been reborn often enough, and if he
 * has claimed one of certain other rewards.
 */
function isShown(player: Player, { showCondition, showConditionsPars: pars }: SubActiveRow): boolean {
  const [day = 0, rebirths = 0] = showCondition?.split(',').map(Number) ?? []
  if (openDay(player.game) < day || attributeOf(player, ATT.net_zslevel) < rebirths) return false
  // rows have at most one condition about other rewards: it names their activity, then the rewards
  const [activity = '', ...others] = (pars?.[0] ?? []).map(String)
  const isClaimed = (other: SubActiveRow) => others.includes(other.id) && timesGot(player, other) > 0
  return !others.length || rewardsOf(activity).some(isClaimed)
}

// ---- pages and claims ----

/** Whether the activity runs and is open to the player. */
export function mayJoin(player: Player, id: string, standing = standingOf(player)): boolean {
  const activity = activityOf(id)
  if (!activity || !runOf(player.game, id)) return false
  return activity.openType === undefined || meetsOpenRule(activity, standing)
}
/** Refuses if the activity doesn't run or isn't open to the player. */
export function needActivity(player: Player, id: string): void {
  if (!mayJoin(player, id)) throw new Refusal(isOver(player.game, id) ? 'e_activity_over' : 'e_closed')
  // the button of its hall has a rule, too
  const hall = activityOf(id)?.hdId
  const button = hall && table('SysOpenCfg').find(({ activityId }) => activityId === hall)
  if (button) needSystem(player, button.id)
}

/** Refuses if the page can't be read: it can while the activity runs, and for some activities a while longer. */
export function needPage(player: Player, id: string): void {
  if (!player.game.store.kept.readable?.[id]) needActivity(player, id)
}

/** The progress that an activity's page shows. Some features show more than the number `done`. */
function countOfPage(player: Player, id: string, done: number): string {
  const feature = player.game.features.all.find(({ counts }) => counts && id in counts)
  return feature?.counts?.[id]?.(player, done) ?? String(done)
}
/** Ms until the activity ends; 0 if it is over. */
const timeLeft = (game: Game, id: string): number => Math.max(0, (runOf(game, id)?.end ?? 0) - game.date())

/** All rewards of an activity, with how far the player has come. */
export function panelOf(player: Player, id: string): Body<Message<'OpenActivityPanelResponse'>> {
  handOut(player, id)
  needPage(player, id)
  mailDue(player, id)
  const ownPanel = pageOf(player.game, id)?.panel?.(player, id)
  return { id, time: timeLeft(player.game, id), ...(ownPanel ?? rewardStates(player, id)) }
}
/** The rewards of the tables, with the player's progress. */
export function rewardStates(player: Player, id: string) {
  const all = rewardsOf(id)
  const first = all.find(reward => !isForSale(reward))
  const countOf = (reward: SubActiveRow) => {
    if (isForSale(reward)) return timesGot(player, reward)
    return reward.receiveCount ? placesTaken(player.game, reward) : progressOf(player, reward)
  }
  return {
    count: countOfPage(player, id, first ? progressOf(player, first) : 0),
    list: all.map(reward => ({
      id: reward.id,
      status: statusOf(player, reward),
      count: countOf(reward),
      totalCount: isForSale(reward) ? limitOf(reward) : 0,
    })),
  }
}

/** The ids of the rewards that the player can claim now; `ANY_REWARD` stands for those of an own page. */
export function claimable(player: Player, id: string): string[] {
  if (!mayJoin(player, id)) return []
  if (pageOf(player.game, id)?.isDue?.(player, id)) return [ANY_REWARD]
  return dueOf(player, id).flatMap(reward => (reward.isMailed ? [] : reward.id))
}
/** The rewards of the tables that the player has earned and not got yet. */
const dueOf = (player: Player, id: string): SubActiveRow[] =>
  rewardsOf(id).filter(reward => statusOf(player, reward) === ACTIVE_STATUS.Active_CanGet)

/** The items of a reward. Some rows name one item for each job, separated by "#". */
const thingsOf = ({ role }: Player, { awardMagicPars = [] }: SubActiveRow): Share[] =>
  awardMagicPars.map(([item, count]) => [ofJob(item, role.job), count])

/** The offer that a player buys for real money: a gift, or a recharge. */
export function saleOf(player: Player, purchase: Purchase): Sale | undefined {
  const { activity, part } = purchase
  const reward = rewardsOf(activity).find(({ id }) => id === part)
  if (!reward || !isForSale(reward) || !isPaidBy(priceOf(reward), purchase)) return undefined
  return {
    check() {
      needActivity(player, activity)
      if (!isShown(player, reward)) throw new Refusal('e_notget')
    },
    isGone: statusOf(player, reward) === ACTIVE_STATUS.Active_HasGet,
    things: thingsOf(player, reward),
    give: () => noteClaimed(player, reward),
  }
}

/** Sells a reward for coins, or for an item that its row names. */
function sellFor(player: Player, reward: SubActiveRow, things: readonly Share[]): void {
  if (reward.conditionMagic !== 'buyByThing') {
    payFor(player, priceOf(reward), things)
    return
  }
  const [item = '', count = 0] = reward.conditionMagicPars?.[0] ?? []
  sell(player, { things: [[String(item), Number(count)]] }, things)
}

/** The reason why a reward can't be claimed (again). */
function whyGone(player: Player, reward: SubActiveRow): string {
  if (isForSale(reward)) return 'e_sold_out'
  return timesGot(player, reward) ? 'e_got' : 'e_places'
}

/**
 * Hands out a reward that was earned, or sells it. While the prize of a wheel is held back, this hands out that prize
 * instead: the page asks for it when the wheel has stopped.
 */
export function claim(player: Player, id: string, rewardId: string): void {
  if (handOut(player, id)) return
  needActivity(player, id)
  const reward = rewardsOf(id).find(row => row.id === rewardId)
  const ownPage = pageOf(player.game, id)
  if (ownPage && !reward) {
    ownPage.claim?.(player, rewardId, id)
    return
  }
  if (!reward) throw new Refusal('e_closed')
  const status = statusOf(player, reward)
  if (status === ACTIVE_STATUS.Active_HasGet) throw new Refusal(whyGone(player, reward))
  const things = thingsOf(player, reward)
  if (isForSale(reward)) {
    const isInEdition = !reward.edition || hasEditionSwitch(player, reward.edition)
    if (!isInEdition || !isShown(player, reward)) throw new Refusal('e_notget')
    // the same reward is already paid for with real money
    if (reward.twin && undelivered(player).some(({ part }) => part === reward.twin))
      throw new Refusal('e_pay_room')
    sellFor(player, reward, things)
    noteClaimed(player, reward)
    return
  }
  if (status !== ACTIVE_STATUS.Active_CanGet) throw new Refusal('e_notget')
  needRoomFor(player, things)
  noteClaimed(player, reward)
  giveAll(player, things)
}

/**
 * Rewards that a player has earned by the end of that day but not claimed: daily ones, and all of them when the
 * activity is over. The caller mails them, so those of an activity that is over are noted as claimed. Daily ones can't
 * be claimed any more in any case: a new day has begun.
 */
export function unclaimedRewards(player: Player, id: string, day: number, hasEnded: boolean): Share[] {
  // returns early if it can, since at midnight this runs for all characters at once
  const due = rewardsOf(id).filter(({ personDayCount }) => hasEnded || personDayCount)
  if (!due.length || !mayJoin(player, id)) return []
  return due.flatMap(reward => {
    if (statusOf(player, reward, day) !== ACTIVE_STATUS.Active_CanGet) return []
    if (hasEnded) noteClaimed(player, reward)
    return thingsOf(player, reward)
  })
}

/** Counts a claim of a reward with a limit for the whole server, in the run that began at `since`. */
function takePlace(game: Game, reward: SubActiveRow, since: number): void {
  const { pid, id } = reward
  const { kept } = game.store
  const last = kept.places?.[pid]
  const gotInThisRun = last?.since === since ? last.got : {}
  const got = { ...gotInThisRun, [id]: placesTaken(game, reward) + 1 }
  kept.places = { ...kept.places, [pid]: { since, got } }
}

/** Notes that a player has claimed or bought a reward, also for real money. */
function noteClaimed(player: Player, reward: SubActiveRow): void {
  const { game } = player
  const { pid, id } = reward
  const progress = ensureProgress(player, pid)
  if (progress) {
    // some attributes depend on claims, such as whether the second track of the New Year's tasks is open
    changeAndTell(player, () => addToTally(game, (progress.got ??= {}), id, 1))
    if (reward.receiveCount) takePlace(game, reward, progress.since)
  }
  announcedTo.get(player)?.delete(nameOf(pid, id))
  if (!isForSale(reward)) return
  game.announce('counted', player, 'purchases', 1)
  showClaimable(player, BONUS)
}
