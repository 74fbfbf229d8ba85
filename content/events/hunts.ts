// The prizes and odds of the two treasure hunts, which take turns through the week. The prizes go into a warehouse of
// their own.

import { gearTier } from '../../src/items/things/suited'
import { boxOf } from '../drops'
import { ITEM } from '../items/ids'
import { newestMaterials } from '../materials'
import { charms, levelOnDay } from '../progression'

/** The item that pays for a draw from the fated box (天命宝匣). */
export const BOX_KEY = '250401'
/** The item that pays for a draw from the heavenly treasure (天帝宝藏). */
export const TREASURE_TOKEN = '250402'
/** A gift that comes with each key that a player buys. */
export const LOTUS = '290011'
/** The prize for emptying the box. */
export const CASKET = '250403'

/** The prices of the two items in charms. */
export const huntPrices = { key: charms(5), token: charms(4) }
/** The slots of the warehouse for the prizes. */
export const WAREHOUSE_SLOTS = 180

/** Materials are chosen for a level this much lower, so that slower players can use them, too. */
const SLOWER_LEVELS = 30
/**
 * The ages of a server, by the day on which each begins. Both hunts have new prizes in each of them, for the level that
 * active players have in its middle.
 */
const firstDays = [1, 8, 15, 22, 31, 46, 61, 91]
const ages = firstDays.map((from, i) => {
  const next = firstDays[i + 1]
  // the last age never ends; its prizes are made for players of the first 150 days
  const to = next ? next - 1 : 100_000
  return { from, to, level: levelOnDay((from + Math.min(to, 150)) / 2) }
})

// ---- the fated box: players see its contents, and get all of them by emptying it ----

/** The box's activity, how often a player can empty the box, and the prize for that. */
export const box = { id: 'yy_xltb1', rounds: 3, last: [CASKET, 1] as const }

/** The ends of the ids of three pieces of gear that all classes can wear: helmet, bracelet and ring. */
const commonPieces = ['32', '34', '36']

const contentsFor = (level: number): [item: string, count: number][] => [
  [boxOf(gearTier(level)), 3],
  ...commonPieces.map((piece): [string, number] => [`EB${gearTier(level)}${piece}`, 4]),
  ...newestMaterials(level - SLOWER_LEVELS, 4).map((item): [string, number] => [item, 8]),
  [ITEM.bagExtension, 5],
  [ITEM.storageExtension, 6],
  [ITEM.revivalPearl, 10],
  [ITEM.purse, 18],
  [ITEM.insightPill, 14],
]
/** The contents of the fated box in each age. */
export const boxes = ages.map(({ from, to, level }) => ({
  days: `${from}-${to}`,
  from,
  prizes: contentsFor(level),
}))
/** The number of draws that empty the box, which is the same at any level. */
export const DRAWS_PER_ROUND = contentsFor(70).reduce((sum, [, count]) => sum + count, 0)

// ---- the heavenly treasure: each draw is independent ----

interface Chance {
  item: string
  count: number
  /** Its weight among the chances of the same list. */
  odds: number
  isGrand?: true
}
/** A player gets a grand prize after this many draws at the latest. */
export const GRAND_PRIZE_WITHIN = 30
const chancesAt = (level: number): Chance[] => [
  ...[boxOf(gearTier(level)), boxOf(gearTier(level) - 1), ITEM.bagExtension].map(
    (item): Chance => ({ item, count: 1, odds: 2, isGrand: true }),
  ),
  ...newestMaterials(level - SLOWER_LEVELS, 4).map((item): Chance => ({ item, count: 1, odds: 13 })),
  { item: ITEM.revivalPearl, count: 1, odds: 12 },
  { item: ITEM.purse, count: 2, odds: 15 },
  { item: ITEM.insightPill, count: 2, odds: 15 },
]
/** The treasure of each age. Each is an activity of its own, since its page shows its prizes. */
export const treasures = ages.map(({ from, to, level }, i) => ({
  id: `yy_tdbz${i + 1}`,
  days: [from, to] as [first: number, last: number],
  chances: chancesAt(level),
}))
export const treasureIds = treasures.map(({ id }) => id)
