// The gem tower (宝石塔): a hundred floors, climbed by rolling dice. A player meets guards of about his own level, and
// other players of that level who are on the same floor.

import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import type { Drop } from '../../src/world/tables'
import { potionAt } from '../drops'
import { gemId, gemKinds, gemLevels, gemsAt } from '../forging/gems'
import type { ElementId, MoveId } from '../grounds/moves'
import { materialOf } from '../materials'
import { charms, coins } from '../progression'
import { systems } from '../systems'
import { type Picture, type Places, places } from '../world/places'

export const gemTower = {
  /** Its row of `ActiveCfg`. */
  id: 'hd_gemtower',
  name: '宝石塔',
  opens: systems.so_baoshi.opens,
  hours: ['00:05-23:30'],
  /** The hour from which on nobody may enter any more. Players who are inside go on until the tower closes. */
  closes: 23,
  /** The highest floor. */
  top: 100,
  /** The sides of a die. */
  dice: 6,
}

/** Floors that share a map; each floor is a copy of it. */
const FLOORS_PER_MAP = 25
interface Storey {
  map: string
  name: string
  picture: Picture
}
/** The maps of the tower from the lowest up. Each serves 25 floors. */
export const storeys: readonly Storey[] = [
  { map: 'm1971', name: '宝石塔·玉窟', picture: 'tower' },
  { map: 'm1972', name: '宝石塔·玉陵', picture: 'tomb' },
  { map: 'm1973', name: '宝石塔·玉原', picture: 'snow' },
  { map: 'm1974', name: '宝石塔·玉炉', picture: 'volcano' },
]
/** The map that a floor is a copy of. */
export const storeyOf = (floor: number): Storey =>
  storeys[Math.floor((floor - 1) / FLOORS_PER_MAP)] ?? (storeys[0] as Storey)
/** The places of three guards, and last that of the floor's lord. */
export const postsOf = ({ picture }: Storey): Places['hunts'] => places[picture].hunts.slice(0, 4)

// ---- its guards and lords ----

/** The tier of the monsters that a player meets, from 0. It rises with the level of the gems that he finds. */
export const gemTierAt = (level: number): number =>
  Math.max(
    0,
    gemLevels.findLastIndex(from => from <= level),
  )

interface Lord {
  floor: number
  name: string
  /** Its model. */
  figure: number
  /** The element of its attacks, and its moves. */
  way: [ElementId, ...MoveId[]]
}
const lord = (floor: number, name: string, figure: number, ...way: Lord['way']): Lord => ({
  floor,
  name,
  figure,
  way,
})
/** The bosses of each tenth floor. */
export const lords: readonly Lord[] = [
  lord(10, '赤玉牛将', 602133, 'earth', 'slam', 'charge'),
  lord(20, '翠玉狼王', 602135, 'blade', 'charge', 'sweep'),
  lord(30, '玄玉大王', 602136, 'earth', 'burst', 'rain'),
  lord(40, '青玉妖狐', 602137, 'fire', 'hunt', 'halo'),
  lord(50, '白玉古帝', 602140, 'ghost', 'star', 'halo'),
  lord(60, '紫玉蝎后', 602141, 'poison', 'pools', 'sweep'),
  lord(70, '寒玉巨灵', 602143, 'ice', 'wave', 'slam'),
  lord(80, '沧玉蛟君', 602144, 'thunder', 'wave', 'rain'),
  lord(90, '炎玉魔将', 602218, 'fire', 'field', 'charge'),
  lord(100, '七彩玉凰', 602146, 'ice', 'rain', 'star'),
]
const digits = (n: number): string => String(n).padStart(2, '0')
/** The id of a guard for players of a tier. There are two kinds, 0 and 1. */
export const guardId = (tier: number, kind: number): string => `197${kind + 1}${digits(tier)}`
/** The id of the lord of a tenth floor for players of a tier. */
export const lordId = (tier: number, floor: number): string => `1979${digits(tier)}${digits(floor / 10)}`
/** Minutes until fallen guards and lords respawn. */
export const RESPAWN_MINUTES = 30

/**
 * Drops worth `chances` rolls of `gemsAt`. If that makes 2.4 gems of a kind on average, two always drop, and a third
 * with a chance of 40%.
 */
export const gems = (level: number, chances: number): Drop[] =>
  gemsAt(level).flatMap(([id, chance, count = 1]): Drop[] => {
    const due = (chance * count * chances) / 100
    const sure = Math.floor(due)
    const rest = Math.round((due - sure) * 100)
    return [...(sure ? [[id, 100, sure] as Drop] : []), ...(rest ? [[id, rest] as Drop] : [])]
  })

/** The drops that pages show: all but coins, potions and other small items, whose ids begin with 28 and 29. */
export const shownOf = (drops: readonly Drop[]): [id: string, count: number][] => [
  ...new Map(drops.flatMap(([id, , count = 1]) => (/^2[89]/.test(id) ? [] : [[id, count] as const]))),
]

export const guardDrops = (level: number): Drop[] => [
  ...gems(level, 2),
  [potionAt(level), 50, 2],
  [FAKE_ITEM.MONEY_BIND, 100, coins(1, level)],
]
/** All kinds of gems but the last one, which is rare. */
export const usualKinds = gemKinds.slice(0, -1)
/** Gems a level above those usual for players of that level, each with this chance in percent. */
export function betterGems(level: number, chance: number): Drop[] {
  const usualGemLevel = gemTierAt(level) + 1
  if (usualGemLevel === gemLevels.length) return []
  return usualKinds.map(({ type }): Drop => [gemId(type, usualGemLevel + 1), chance])
}
/** The drops of a lord. The higher its floor, the likelier is one of the better gems. */
export const lordDrops = (level: number, floor: number): Drop[] => [
  ...betterGems(level, Math.round(floor / 4)),
  ...gems(level, 8),
  [potionAt(level), 100, 5],
  [FAKE_ITEM.MONEY_BIND, 100, coins(4, level)],
]

// ---- its dice ----

/** Free rolls a day. */
const FREE = 5
/**
 * The price in charms of the n-th roll of a day (`money1`), and of the n-th whose points the player chooses (`money2`).
 */
export const rolls = Array.from({ length: 30 }, (_, i) => ({
  count: i + 1,
  money1: i < FREE ? 0 : charms(5 + (i - FREE) * 2.5),
  money2: charms(12.5 + i * 5),
}))

// ---- the wheel of its fiftieth floor ----

/** The floor with the wheel. */
export const WHEEL_FLOOR = 50
/** The price in charms of the n-th turn of a day; the first is free. */
export const turns = Array.from({ length: 10 }, (_, i) => ({ count: i + 1, money: charms(i * 5) }))

interface Prize {
  item: string
  count: number
  /** In percent. */
  chance: number
}
/** The eight prizes of the wheel for players of a tier. */
export function wheelOf(tier: number): Prize[] {
  const sand = materialOf('so_baoshi')
  // levels of gems: the usual one for these players, and the next one
  const usual = tier + 1
  const lucky = Math.min(usual + 1, gemLevels.length)
  const gem = (type: number, gemLv: number, chance: number): Prize => ({
    item: gemId(type, gemLv),
    // players of the highest tier get two, since there are no better gems
    count: usual < gemLevels.length ? 1 : 2,
    chance,
  })
  const colours = usualKinds.map(({ type }) => type)
  const rare = gemKinds.at(-1)?.type ?? 1
  return [
    ...colours.flatMap(type => [gem(type, usual, 18), gem(type, lucky, 4)]),
    { item: sand, count: 3, chance: 26 },
    // the rare gem is always a single one; players of the first tiers have no holes for it yet
    tier > 1 ? { ...gem(rare, usual, 8), count: 1 } : { item: sand, count: 8, chance: 8 },
  ]
}
