// Treasure hunts: two of them take turns through the week. Their finds go into a warehouse of their own.

import { boxOf, gearTier } from '../drops'
import { ITEM } from '../items/ids'
import { materials } from '../materials'
import { charms, levelOn } from '../progression'
import { type SystemId, systems } from '../systems'

/** What a hunt takes, and what comes with each key that one buys. */
export const KEY = '250401'
export const TOKEN = '250402'
export const LOTUS = '290011'
/** The last thing in each round of the box. */
export const CASKET = '250403'

/** In charms. */
export const prices = { key: charms(5), token: charms(4) }
/** Slots of the warehouse. */
export const ROOM = 180

/** The materials of the `count` newest systems that are open at that level. */
export function food(level: number, count: number): string[] {
  const open = (Object.keys(materials) as SystemId[]).filter(
    id => systems[id].built && systems[id].opens <= level,
  )
  const newest = open.sort((a, b) => systems[b].opens - systems[a].opens).slice(0, count)
  return newest.flatMap(id => materials[id]?.id ?? [])
}

/** Levels by which some are behind: the materials are of use to them, too. */
const BEHIND = 30
/** As players rise, both are filled anew: from these days of the server on, for the level of their middle. */
const ages = [1, 8, 15, 22, 31, 46, 61, 91].map((from, i, all) => {
  const to = (all[i + 1] ?? Infinity) - 1
  return { from, to: Math.min(to, 100_000), level: levelOn((from + Math.min(to, 150)) / 2) }
})

// ---- the box: its contents are shown, and emptying it gives everything ----

export const box = { id: 'yy_xltb1', rounds: 3, last: [CASKET, 1] as const }

/** Everybody can wear these three. */
const jewels = ['32', '34', '36']

const filled = (level: number): [item: string, count: number][] => [
  [boxOf(gearTier(level)), 3],
  ...jewels.map((piece): [string, number] => [`EB${gearTier(level)}${piece}`, 4]),
  ...food(level - BEHIND, 4).map((item): [string, number] => [item, 8]),
  [ITEM.bagExtension, 5],
  ['290802', 6],
  [ITEM.revivalPearl, 10],
  [ITEM.purse, 18],
  [ITEM.insightPill, 14],
]
export const boxes = ages.map(({ from, to, level }) => ({
  days: `${from}-${to}`,
  from,
  prizes: filled(level),
}))
/** Draws of a round. */
export const ROUND = filled(70).reduce((sum, [, count]) => sum + count, 0)

// ---- the treasure: one never knows ----

interface Chance {
  item: string
  count: number
  /** Beside the others. */
  odds: number
  isGrand?: true
}
/** Nobody hunts longer without one of the best. */
export const SURE_AFTER = 30
const chancesAt = (level: number): Chance[] => [
  ...[boxOf(gearTier(level)), boxOf(gearTier(level) - 1), ITEM.bagExtension].map(
    (item): Chance => ({ item, count: 1, odds: 2, isGrand: true }),
  ),
  ...food(level - BEHIND, 4).map((item): Chance => ({ item, count: 1, odds: 13 })),
  { item: ITEM.revivalPearl, count: 1, odds: 12 },
  { item: ITEM.purse, count: 2, odds: 15 },
  { item: ITEM.insightPill, count: 2, odds: 15 },
]
/** One for each age: it is an activity of its own, whose page shows what it has. */
export const treasures = ages.map(({ from, to, level }, i) => ({
  id: `yy_tdbz${i + 1}`,
  days: [from, to] as [first: number, last: number],
  chances: chancesAt(level),
}))
export const treasureIds = treasures.map(({ id }) => id)
