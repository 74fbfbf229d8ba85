// Rankings: when one ends, the players who have raised something furthest, or done it most often, get prizes.
import { VIEW_TYPE } from '../../src/activities/pages/contest/values'
import { JINGJI_ACT_NAME } from '../../src/activities/pages/places/growth'
import { type ActivityBooks, rewardsOf } from '../base/activities'
import { shortCache } from '../base/again'
import type { Share } from '../base/goods/bag'
import { findCharacter } from '../base/people/someone'
import type { Role } from '../base/Role'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Game } from '../Game'
import { startOfDay } from '../world/calendar'
import type { Player } from '../world/Player'
import { growthValues } from './growth'

/** The age in ms up to which a ranking is used again. */
const MAX_AGE = 10_000
/** The age for a new ranking, even if there is one of this very moment. */
const ALWAYS_NEW = -1
/** The age in ms up to which the final ranking is used again, while all winners get their prizes. */
const MAX_FINAL_AGE = 1_000
const STARS_PER_STAGE = 10

declare module '../base/Role' {
  interface Role {
    /** The number of the character's purchases from activities since the ranking by purchases began. */
    purchases?: number
    /** The number of the character's treasure hunts since the ranking by hunts began. */
    treasureHunts?: number
  }
}

/** The rankings that count deeds while they run: the field of the character with the count, and the deeds. */
const countingRankings = {
  [VIEW_TYPE.TYPE_GOUMAI]: { field: 'purchases', deeds: ['purchases'] },
  [VIEW_TYPE.TYPE_XUNBAO]: { field: 'treasureHunts', deeds: ['treasureHunts', 'boxHunts'] },
} as const
type CountingRanking = keyof typeof countingRankings
const isCounting = (id: string): id is CountingRanking => id in countingRankings

type Measure = (role: Role) => number
/** The value by which each ranking orders the players. */
const measures: Record<string, Measure> = {
  [VIEW_TYPE.TYPE_CB]: growthValues.wingStars,
  [VIEW_TYPE.TYPE_FB]: growthValues.fabaoStars,
  [VIEW_TYPE.TYPE_ZUJI]: growthValues.footprintStars,
  [VIEW_TYPE.TYPE_LH]: growthValues.dragonSoul,
  [VIEW_TYPE.TYPE_GOUMAI]: ({ purchases = 0 }) => purchases,
  [VIEW_TYPE.TYPE_XUNBAO]: ({ treasureHunts = 0 }) => treasureHunts,
}
/** The rankings whose values are plain numbers. All others are about stars. */
const plainRankings: readonly string[] = [VIEW_TYPE.TYPE_LH, ...Object.keys(countingRankings)]
/** Stars as the page reads them: the stage and the number of all stars, such as "2,15"; "0" if there are none. */
const starText = (stars: number): string => (stars ? `${Math.ceil(stars / STARS_PER_STAGE)},${stars}` : '0')

interface Standing {
  /** The holder of each place and his value, by the id of the place. */
  places: Map<string, { id: string; value: number }>
  /** The values of all players. */
  values: ReadonlyMap<string, number>
}
const standing = shortCache<Standing>()

/** The holders of the places. The ranking may be some seconds old, but never lacks this player's latest value. */
export function holdersOf({ game, id, role }: Player, contest: string, measure: Measure) {
  const standingUpTo = (maxAge: number) =>
    standing(game, contest, maxAge, () => standingOf(game, contest, measure))
  const latest = standingUpTo(MAX_AGE)
  const isUpToDate = (latest.values.get(id) ?? 0) === measure(role)
  return isUpToDate ? latest.places : standingUpTo(ALWAYS_NEW).places
}

/**
 * Gives each player the best free place whose minimum he reaches, beginning with the highest value. Only players who
 * have been online since the contest began take part.
 */
function standingOf(game: Game, contest: string, measure: Measure): Standing {
  const since = startOfDay(runOf(game, contest)?.start ?? 0)
  const people = Object.values(game.store.kept.roles)
    .filter(role => !role.frozen && (role.day ?? 0) >= since)
    .map(role => ({ id: role.id, value: measure(role) }))
    .filter(({ value }) => value > 0)
    .sort((a, b) => b.value - a.value)
  const values = new Map(people.map(({ id, value }) => [id, value]))
  const places: Standing['places'] = new Map()
  for (const { id, conditionMagicPars } of rewardsOf(contest)) {
    // a place's parameters are its number and, at the end, its minimum
    const needed = Number(conditionMagicPars?.[0]?.at(-1) ?? 0)
    const next = people[0]
    if (!next || next.value < needed) continue
    places.set(id, next)
    people.shift()
  }
  return { places, values }
}

/**
 * The message for the page of a ranking: the player's own value and place (0 if he has none), and the holders of all
 * places. `write` turns a value into the text that the page reads.
 */
export function rankingPage(
  player: Player,
  contest: string,
  measure: Measure,
  write: (value: number) => string,
) {
  const { game, role } = player
  const holders = holdersOf(player, contest, measure)
  const prizes = rewardsOf(contest)
  const place = prizes.findIndex(({ id }) => holders.get(id)?.id === player.id) + 1
  return {
    count: `${write(measure(role))};${place}`,
    list: prizes.map(({ id }) => {
      const holder = holders.get(id)
      const str = (holder && findCharacter(game, holder.id)?.fullName) ?? ''
      return { id, count: holder?.value ?? 0, str, values: holder ? write(holder.value) : '' }
    }),
  }
}
/** The prize of a player when the ranking ends. */
export function rankingPrize(player: Player, contest: string, measure: Measure): readonly Share[] {
  // the final ranking is made once for all players
  const { game } = player
  const { places } = standing(game, `end of ${contest}`, MAX_FINAL_AGE, () =>
    standingOf(game, contest, measure),
  )
  return rewardsOf(contest).find(({ id }) => places.get(id)?.id === player.id)?.awardMagicPars ?? []
}

const pageFor = (measure: Measure): ActivityBooks => ({
  panel: (player, id) => rankingPage(player, id, measure, plainRankings.includes(id) ? String : starText),
})
const starProgress = (_player: Player, stars: number): string => starText(stars)
const { JINGJI_CHIBANG, JINGJI_CHIBANG2, JINGJI_FABAO } = JINGJI_ACT_NAME

export default feature({
  // prizes can't be claimed: they are mailed when the ranking ends
  conditions: { place: () => -1 },
  pages: Object.fromEntries(Object.entries(measures).map(([id, measure]) => [id, pageFor(measure)])),
  // the pages of the races to a number of stars show them in the same way
  counts: { [JINGJI_CHIBANG]: starProgress, [JINGJI_CHIBANG2]: starProgress, [JINGJI_FABAO]: starProgress },
  earned(player, activity, isOver) {
    const measure = measures[activity]
    return measure && isOver ? rankingPrize(player, activity, measure) : []
  },
  begins({ store }, id) {
    if (!isCounting(id)) return
    for (const role of Object.values(store.kept.roles)) delete role[countingRankings[id].field]
  },
  counted({ game, role }, deed, by) {
    for (const [contest, { field, deeds }] of Object.entries(countingRankings))
      if (deeds.some(counted => counted === deed) && runOf(game, contest))
        role[field] = (role[field] ?? 0) + by
  },
})
