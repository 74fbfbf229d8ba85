// The furnace (熔炉): players melt gear that they don't need into iron, and turn iron into materials that they lack.
import { gearPerMinute } from '../drops'
import { coins, HIGHEST_LEVEL, minutesFrom } from '../progression'

/** The item id of the iron that melted gear becomes. */
export const IRON = '261201'
/** The page of a skill book. */
export const PAGE = '261202'

/** The iron in all ordinary gear that a player finds in an hour, the same at any level. */
const IRON_AN_HOUR = 200
/**
 * How many times as much iron is in an ordinary piece, a fine one, and one from a boss. These have no, one and two
 * random attributes.
 */
const ironFactors = [1, 3, 8]
/** The iron in a piece for a level; `rolls` is the number of its random attributes. */
export const ironIn = (level: number, rolls = 0): number =>
  Math.max(1, Math.round(IRON_AN_HOUR / 60 / gearPerMinute(level))) * (ironFactors[rolls] ?? 1)

/** The iron for a system's material: a fifth of what an hour brings. */
export const FOR_MATERIAL = IRON_AN_HOUR / 5

/** The coins that a player earns in a tier of ten levels, divided by `divisor`. */
export const partOfTier = (level: number, divisor: number): number =>
  coins(minutesFrom(level, Math.min(level + 10, HIGHEST_LEVEL)) / divisor, level)
