// What monsters leave behind, by their level: coins and potions that keep pace, and the gear of their ground.

import { FAKE_ITEM } from '../src/items/things/ItemConst'
import type { Drop } from '../src/world/tables'
import { lockedChestDrops } from './activities/chests'
import { chartsAt } from './bosses/charts'
import { ticketsAt } from './bosses/lands'
import { skins as partners } from './character/partners'
import { finery, WARDROBE } from './character/wardrobe'
import { kinds } from './character/wings/kinds'
import { healingBooksAt } from './combat/healing'
import { books } from './combat/skills'
import { relicsAt } from './forging/artifacts'
import { gemsAt, HUNT } from './forging/gems'
import { divineAt } from './forging/godly'
import { spiritsAt } from './forging/spirits'
import { handyAt } from './items/handy'
import { ITEM } from './items/ids'
import { oilAt } from './items/luck'
import { setsAt } from './items/sets'
import { materialsAt } from './materials'
import { charms, coins, killsAt, minutesFrom } from './progression'
import { systems } from './systems'

export { gearTier } from '../src/items/things/suited'

/** Levels of a tier of gear, and of the ground where it is found. */
const TIER = 10
const tierAt = (level: number): number => Math.ceil(level / TIER)

/** Job and slot of the twelve pieces of a tier, as their ids end. */
export const pieces = ['00', '10', '20', '01', '11', '21', '32', '33', '34', '36', '38', '39']
const gear = (level: number, chance: number, from = 'E'): Drop[] =>
  pieces.map(piece => [`${from}${tierAt(level)}${piece}`, Math.round(chance * 100) / 100])

/** One of its boss's pieces, as the player wishes: `content/tables/ItemCfg.gains.ts` has them. */
export const boxOf = (tier: number | '**'): string => `3101${String(tier).padStart(2, '0')}`

/** How many pieces of each tier one finds on the way through it, but never less than one in twenty kills. */
const FOUND = 36
function chanceOfGear(level: number): number {
  const from = (tierAt(level) - 1) * TIER + 1
  const kills = minutesFrom(from, from + TIER) * killsAt(from)
  return Math.min(45, Math.max(5, (FOUND / kills) * 100)) / pieces.length
}
/** How many ordinary ones a minute of hunting brings. */
export const gearAMinute = (level: number): number =>
  (chanceOfGear(level) * pieces.length * killsAt(level)) / 100
/** The part of them that are fine ones. */
const FINE = 0.12

/** What heals which part of one's life, from which level on. */
export const potions = [
  { id: '290001', shopId: '1', name: '回春丹', from: 1, part: 0.3 },
  { id: '290002', shopId: '6', name: '续命丹', from: 41, part: 0.4 },
  { id: '290003', shopId: '7', name: '九转丹', from: 101, part: 0.5 },
  { id: '290004', shopId: '8', name: '还魂丹', from: 171, part: 0.6 },
] as const
/** The most of one's life that a potion brings while one fights other players: equals would never end. */
export const SIP = 0.1
export const potionAt = (level: number): string =>
  potions.findLast(({ from }) => from <= level)?.id ?? potions[0].id

const COINS = 60
/** The part of one's coins that the gear brings which one doesn't wear. */
export const FROM_GEAR = 0.25
export const usual = (level: number): Drop[] => [
  [FAKE_ITEM.MONEY_BIND, COINS, Math.round((coins((1 - FROM_GEAR) / killsAt(level), level) * 100) / COINS)],
  [potionAt(level), 22],
  [ITEM.manaPotion, 7],
  [ITEM.bone, 15],
  [ITEM.purse, 0.3],
  ...materialsAt(level),
  ...gear(level, chanceOfGear(level)),
  ...gear(level, chanceOfGear(level) * FINE, 'EF'),
]

/** What brings a new look of wings, fabao or the partner, by the level from which on a player has it. */
const looks = [...kinds, { system: 'so_chongwu', skins: partners } as const]
  .filter(({ system }) => systems[system].built)
  .flatMap(({ skins }) => skins.map(({ from, item }) => ({ from, item })))
  .sort((a, b) => a.from - b.from)
/** Each boss has one of them with it, and no other boss near by has the same. */
export function treasureOf(tier: number): string[] {
  const known = looks.filter(({ from }) => from <= tier * TIER)
  return known
    .slice(tier % Math.max(1, known.length))
    .slice(0, 1)
    .map(({ item }) => item)
}

/** A pill that teaches as much as a minute of hunting. The first levels come quickly enough. */
const pill = (level: number, chance: number, count = 1): Drop[] =>
  level < 30 ? [] : [[ITEM.insightPill, chance, count]]

/** Three or four pieces of its own gear, for any job. */
export const bossy = (level: number): Drop[] => [
  [FAKE_ITEM.MONEY, 100, coins(2, level)],
  [FAKE_ITEM.MONEY_BIND, 100, coins(5, level)],
  [FAKE_ITEM.GOLD_BIND, 100, charms(0.5)],
  [potionAt(level), 100, 5],
  [potionAt(level), 100, 5],
  [ITEM.revivalPearl, 50],
  [ITEM.spiritPearl, 100, 3],
  ...pill(level, 100, 2),
  [boxOf(tierAt(level)), 25],
  ...gear(level, 30, 'EB'),
  ...gemsAt(level, HUNT.chances),
  ...relicsAt(level),
  ...divineAt(level, { isBoss: true }),
  ...setsAt(level, HUNT.chances),
  ...spiritsAt(level, HUNT.chances),
  ...lockedChestDrops(level, { isBoss: true }),
  ...chartsAt(level),
  ...ticketsAt(level),
  ...oilAt(level, { isBoss: true }),
  ...handyAt(level),
  ...books.map((book): Drop => [book, 8]),
  ...healingBooksAt(level).map((book): Drop => [book, 6]),
  ...(systems[WARDROBE].built ? finery(level) : []),
  ...treasureOf(tierAt(level)).map((look): Drop => [look, 12]),
]

/** What a strong one has with it: more of all, and now and then a piece like its boss's. */
export const rich = (level: number): Drop[] => [
  [FAKE_ITEM.MONEY_BIND, 100, coins(1, level)],
  [potionAt(level), 100, 2],
  [ITEM.spiritPearl, 40],
  ...pill(level, 15),
  [ITEM.purse, 25],
  ...gear(level, 6),
  ...gear(level, 2, 'EF'),
  ...gear(level, 1, 'EB'),
  ...gemsAt(level),
  ...divineAt(level),
  ...setsAt(level),
  ...spiritsAt(level),
  ...lockedChestDrops(level),
  ...oilAt(level),
  ...books.map((book): Drop => [book, 1]),
  ...healingBooksAt(level).map((book): Drop => [book, 1]),
]

export const chestOf = (level: number): Drop[] => [
  [FAKE_ITEM.MONEY_BIND, 100, coins(2, level)],
  [ITEM.teleportStone, 50],
  [ITEM.spiritPearl, 30],
  ...pill(level, 20),
  [ITEM.purse, 30],
  ...gear(level, 3),
]
