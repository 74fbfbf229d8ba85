// The market of the city: the stalls, the goods that players can sell there, and their prices.

import { healingBooks } from '../combat/healing'
import { books } from '../combat/skills'
import { boxOf } from '../drops'
import { gemId, gemKinds, gemLevels, gemsAt, HUNT } from '../forging/gems'
import { ITEM } from '../items/ids'
import { OIL } from '../items/luck'
import { materialOf, systemsWithMaterial } from '../materials'
import { charms, coins, MATERIAL_PER_HOUR } from '../progression'

/** The map with the market. */
export const MARKET = 'm1011'

/** The market's share of each sale, in percent. */
export const FEE = 5
/** The price of setting up a stall, in coins. */
export const RENT = 500
/** The hours for which a stall stays after its owner was last online: he can return the next evening, however late. */
export const STAYS = 36
/** How many kinds of goods a stall can offer. */
export const GOODS = 42

interface Place {
  stall: number
  npc: string
  at: readonly [x: number, y: number]
  figure: number
  /** The stall belongs to a character of the game, not to players. */
  isTaken: boolean
}

const figures = [603102, 603123, 603122, 603101]
/** The numbers of the stalls that belong to characters of the game. */
const TAKEN = [2, 3, 8, 9]
/** The stalls, one in front of each awning of the market. */
export const places: readonly Place[] = [72, 80].flatMap((y, row) =>
  [75, 80, 86, 96, 101, 107].map((x, i) => {
    const stall = row * 6 + i + 1
    return {
      stall,
      npc: `${MARKET}${String(100 + stall)}`,
      at: [x, y] as const,
      // neighbours look different
      figure: figures[(stall * 3) % figures.length] ?? 0,
      isTaken: TAKEN.includes(stall),
    }
  }),
)

// ---- the worth of goods, in minutes of hunting ----

/** Minutes of hunting for a gem. Two gems make one of the next level, so that each level costs twice the one before. */
function minutesOfGem(gemLv: number): number {
  const firstLevel = gemKinds.map(({ type }) => gemId(type, 1))
  const [, percent = 1] = gemsAt(gemLevels[0] ?? 0).find(([id]) => firstLevel.includes(id)) ?? []
  const drawsPerHour = HUNT.elites + HUNT.bosses * HUNT.chances
  const minutesOfFirst = (60 * 100) / (drawsPerHour * percent)
  return minutesOfFirst * 2 ** (gemLv - 1)
}
/** Minutes of hunting for each item. */
const minutesOf = new Map<string, number>([
  ...systemsWithMaterial.map((id): [string, number] => [materialOf(id), 60 / MATERIAL_PER_HOUR]),
  ...gemKinds.flatMap(({ type }) =>
    gemLevels.map((_, i): [string, number] => [gemId(type, i + 1), minutesOfGem(i + 1)]),
  ),
  ...books.map((id): [string, number] => [id, 10]),
  ...healingBooks.map(({ id }): [string, number] => [id, 10]),
  // the gear boxes of all tiers
  ...Array.from({ length: 25 }, (_, i): [string, number] => [boxOf(i + 1), 25]),
  [ITEM.revivalPearl, 3.5],
  [ITEM.herb, 0.5],
  [ITEM.ore, 0.8],
  [ITEM.bone, 0.4],
  [ITEM.spiritPearl, 3],
  // the four healing potions, from the smallest to the largest
  ['290001', 0.3],
  ['290002', 0.5],
  ['290003', 0.8],
  ['290004', 1],
  [ITEM.teleportStone, 0.3],
  [ITEM.insightPill, 1],
  [ITEM.purse, 2],
  [ITEM.bagExtension, 6],
  [OIL, 12],
])

/** The goods that players can sell at stalls, with their fair prices in charms. */
export const goods: readonly { id: string; fair: number }[] = [...minutesOf].map(([id, minutes]) => ({
  id,
  fair: Math.max(1, charms(minutes)),
}))
const prices = new Map(goods.map(({ id, fair }) => [id, fair]))
/** The fair price of an item in charms; undefined if stalls can't offer it. */
export const fairPrice = (id: string): number | undefined => prices.get(id)

/**
 * The worth of a piece of gear in minutes: most for a boss's ("EB.."), and less for fine ("EF..") and ordinary pieces.
 */
function minutesOfGear(id: string): number {
  if (id.startsWith('EB')) return 12
  return id.startsWith('EF') ? 4 : 0.6
}
/** The worth of an item in charms ("gold") or coins ("money"). Coins are earned faster at higher levels. */
export function worthIn(coin: 'gold' | 'money', id: string, level: number): number {
  const minutes = minutesOf.get(id) ?? minutesOfGear(id)
  return coin === 'gold' ? charms(minutes) : coins(minutes, Math.max(10, level))
}

/** The money that the city's traders earn for each day that the player plays. */
export const wages = (level: number) => ({ gold: charms(15), money: coins(15, level) })
