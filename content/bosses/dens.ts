// Dens: maps that belong to a few bosses, and that all players share. There are four kinds: the eight palaces of the
// trigrams (八卦), the mountain of the holy beasts (圣兽山), which takes tokens, the lands of Pangu (盘古), which players of
// all servers share, and the thrones of the lands of gods and demons (神魔大陆), which take tickets.
import type { CellPair, Drop } from '../../src/world/tables'
import { bossDrops, boxOf, tierAt } from '../drops'
import type { ElementId, MoveId } from '../grounds/moves'
import { type GearSet, gearSets, piecesOf, setTierAt } from '../items/sets'
import { materialOf } from '../materials'
import { systems } from '../systems'
import { type Picture, places } from '../world/places'
import { shownOf } from './gemTower'
import { landNames, tickets } from './lands'

/** A boss of a den. */
interface Holder {
  /** The digits of its map's id, and its number there in two digits. */
  id: string
  name: string
  level: number
  /** Its model. */
  figure: number
  /** The element of its attacks, and its moves. */
  way: readonly [ElementId, ...MoveId[]]
  at: CellPair
  drops: Drop[]
}
export interface Den {
  map: string
  name: string
  /** The level from which on players may enter. */
  level: number
  picture: Picture
  holders: readonly Holder[]
  /** Players of all servers share it. */
  isCross?: boolean
}
/** Minutes until a fallen boss respawns. */
export const RESPAWN_MINUTES = 30

/** Cells for the bosses of a map: the first is a third of the way in, the last at the far end. */
function spotsOf(picture: Picture, count: number): CellPair[] {
  const { hunts, boss } = places[picture]
  const first = Math.floor(hunts.length / 3)
  const stride = Math.floor((hunts.length - first) / Math.max(1, count - 1))
  const spots = Array.from({ length: count - 1 }, (_, i): CellPair => {
    const [x, y] = hunts[first + i * stride] ?? boss
    return [x, y]
  })
  return [...spots, boss]
}

/** A boss: `above` is how many levels it is above its map, `figure` its model, and `way` an element and some moves. */
type Plan = [name: string, above: number, figure: number, ...way: Holder['way']]
function holdersOf(
  { map, picture, level }: Omit<Den, 'holders'>,
  plans: readonly Plan[],
  dropsAt: (level: number) => Drop[],
): Holder[] {
  const spots = spotsOf(picture, plans.length)
  return plans.map(([name, above, figure, ...way], n) => ({
    id: `${map.slice(1)}0${n + 1}`,
    name,
    level: level + above,
    figure,
    way,
    at: spots[n] ?? places[picture].boss,
    drops: [...dropsAt(level + above), ...bossDrops(level + above)],
  }))
}

/** Drops of the pieces of a set in the tier that fits the level. */
const setDrops = (set: GearSet, level: number, chance: number): Drop[] => {
  const tier = setTierAt(set, level)
  return tier ? piecesOf(set, tier).map((id): Drop => [id, chance]) : []
}
/** How many drops besides the box a boss's page shows. */
const SHOWN = 14
/** The drops that a boss's page shows: first its box, then those of its den, then those that all bosses have. */
export function promised({ drops, level }: Holder): [id: string, count: number][] {
  const box = boxOf(tierAt(level))
  return [[box, 1], ...shownOf(drops.filter(([id]) => id !== box)).slice(0, SHOWN)]
}

// ---- the palaces ----

/**
 * The two groups of palaces. `kind` is the sub-category in the requests of the boss finder, and `from` the level from
 * which on players see its tab; 0 is for always.
 */
export const palaceGroups = [
  { kind: 3, name: '四正宫', from: 0 },
  { kind: 5, name: '四隅宫', from: 195 },
]
/** Palaces in each group. */
const PALACES_PER_GROUP = 4
const ranks: readonly [name: string, above: number, ...moves: MoveId[]][] = [
  ['灵兽', 0, 'charge', 'sweep'],
  ['神将', 4, 'slam', 'rain'],
  ['星君', 8, 'star', 'wave', 'burst'],
]
/**
 * The figures of the bosses by the element whose colours they wear, in the order of `ranks`. The eight palaces share
 * these four groups.
 */
const guards = {
  water: [602159, 602199, 602203],
  fire: [602180, 602200, 602204],
  thunder: [602197, 602201, 602205],
  earth: [602198, 602202, 602206],
}
type Palace = [sign: string, level: number, picture: Picture, element: ElementId, figures: number[]]
const signs: readonly Palace[] = [
  ['坎水', 165, 'island', 'ice', guards.water],
  ['离火', 175, 'volcano', 'fire', guards.fire],
  ['震雷', 185, 'forest', 'thunder', guards.thunder],
  ['兑泽', 195, 'meadow', 'poison', guards.earth],
  ['艮山', 205, 'tomb', 'earth', guards.earth],
  ['巽风', 215, 'snow', 'blade', guards.water],
  ['坤地', 225, 'desert', 'earth', guards.fire],
  ['乾天', 235, 'sky', 'thunder', guards.thunder],
]
/** The palaces of the trigrams. */
export const palaces = signs.map(([sign, level, picture, element, figures], i) => {
  const palace = { map: `m330${i + 1}`, name: `${sign}宫`, level, picture }
  const plans = ranks.map(([rank, above, ...moves], n): Plan => {
    return [sign + rank, above, figures[n] ?? 0, element, ...moves]
  })
  return {
    ...palace,
    /** The group of the palace, and its place there, from 1 without gaps. */
    kind: palaceGroups[Math.floor(i / PALACES_PER_GROUP)]?.kind ?? 0,
    place: (i % PALACES_PER_GROUP) + 1,
    /** Its id in `BossgroupCfg`. */
    group: 501 + i,
    holders: holdersOf(palace, plans, lv => setDrops(gearSets.heaven, lv, 4)),
  }
}) satisfies readonly Den[]

// ---- the mountain ----

/** The mountain's sub-category in the requests of the boss finder. */
export const MOUNTAIN = 7
/** The item that players pay for entering the mountain. */
export const TOKEN = materialOf('so_shengshoushan')
/** The number of tokens that entering takes. */
export const TOKEN_COUNT = 3
/** The minutes that a player may stay on the mountain for his tokens. */
export const STAY_MINUTES = 60

const slopes: readonly [name: string, level: number, picture: Picture, beasts: Plan[]][] = [
  [
    '圣兽山·山麓',
    systems.so_shengshoushan.opens,
    'forest',
    [
      ['黑罴', 0, 602177, 'earth', 'slam', 'charge'],
      ['夔牛', 4, 602178, 'thunder', 'charge', 'burst'],
      ['白泽', 8, 602179, 'ice', 'charge', 'star'],
    ],
  ],
  [
    '圣兽山·花谷',
    150,
    'meadow',
    [
      ['九尾灵狐', 0, 602189, 'fire', 'hunt', 'halo', 'field'],
      ['青鸾', 6, 602188, 'ice', 'rain', 'sweep'],
    ],
  ],
  [
    '圣兽山·云海',
    180,
    'island',
    [
      ['沧蛟', 0, 602184, 'ice', 'wave', 'slam', 'burst'],
      ['青龙', 6, 602181, 'thunder', 'star', 'rain'],
    ],
  ],
  [
    '圣兽山·雪顶',
    210,
    'snow',
    [
      ['相柳', 0, 602186, 'poison', 'pools', 'hunt'],
      ['玄武', 5, 602187, 'ice', 'slam', 'rain', 'field'],
      ['应龙', 10, 602182, 'thunder', 'star', 'rampage', 'pulse'],
    ],
  ],
]
/** The maps of the mountain of the holy beasts. */
export const peaks: readonly Den[] = slopes.map(([name, level, picture, beasts], i) => {
  const peak = { map: `m340${i + 1}`, name, level, picture }
  // the beasts drop the material that raises pets
  const dropsAt = (lv: number): Drop[] => [
    [materialOf('so_chongwu'), 100, 6],
    ...setDrops(gearSets.zodiac, lv, 3),
  ]
  return { ...peak, holders: holdersOf(peak, beasts, dropsAt) }
})

// ---- the lands of Pangu ----

/** The lands' sub-category in the requests of the boss finder. */
export const PANGU = 14
/** The townsman in the cross-server city who opens the page of these bosses. */
export const usher: { id: string; name: string; at: CellPair } = {
  id: 'm201002',
  name: '守门人·混沌子',
  at: [43, 37],
}
const { opens } = systems.so_pangupage
const panguPlans: readonly [name: string, level: number, set: GearSet, picture: Picture, bosses: Plan[]][] = [
  [
    '开天台',
    opens,
    gearSets.pangu,
    'island',
    [
      ['混沌魔罴', 0, 602190, 'earth', 'slam', 'charge'],
      ['清浊双蛟', 3, 602185, 'ice', 'wave', 'pools'],
      ['开天巨灵', 6, 602193, 'thunder', 'slam', 'star', 'burst'],
    ],
  ],
  [
    '葬龙渊',
    opens + 7,
    gearSets.slayer,
    'volcano',
    [
      ['守骨龙将', 0, 602191, 'fire', 'charge', 'sweep'],
      ['噬龙蝎祖', 3, 602192, 'poison', 'pools', 'hunt'],
      ['九幽烛龙', 6, 602183, 'fire', 'rain', 'star', 'halo'],
    ],
  ],
  [
    '天帝陵',
    opens + 14,
    gearSets.emperor,
    'tomb',
    [
      ['镇陵石将', 0, 602194, 'earth', 'slam', 'fence'],
      ['殉天狐后', 3, 602195, 'ghost', 'hunt', 'halo'],
      ['太初天帝', 6, 602196, 'thunder', 'star', 'rain', 'pulse'],
    ],
  ],
]
/** The lands of Pangu. */
export const panguLands = panguPlans.map(([name, level, set, picture, bosses], i) => {
  const land = { map: `m350${i + 1}`, name: `盘古·${name}`, level, picture, isCross: true }
  const holders = holdersOf(land, bosses, lv => setDrops(set, lv, 4))
  // `group` is a boss's id in `BossgroupCfg`
  return { ...land, holders: holders.map((holder, n) => ({ ...holder, group: 601 + 10 * i + n })) }
}) satisfies readonly Den[]

// ---- the thrones ----

/** The category of the demons' realm in the boss finder. */
export const REALM = 8
/** The sub-category of the rulers in the demons' realm. */
export const RULERS = 5
/** The two bosses of each hall. The maps are small, so that a fallen player is soon back. */
const courts: readonly (readonly [picture: Picture, guard: Plan, ruler: Plan])[] = [
  [
    'palace',
    ['血旗先锋', 0, 602149, 'blade', 'charge', 'sweep'],
    ['修罗主宰', 5, 602119, 'blade', 'rampage', 'star', 'burst'],
  ],
  [
    'cave',
    ['追风狼君', 0, 602211, 'thunder', 'hunt', 'charge'],
    ['风墟主宰', 5, 602188, 'thunder', 'rain', 'wave', 'star'],
  ],
  [
    'tomb',
    ['献舞狐姬', 0, 602195, 'ghost', 'halo', 'hunt'],
    ['天魔主宰', 5, 602120, 'ghost', 'pulse', 'rain', 'drag'],
  ],
  [
    'tower',
    ['守虚石将', 0, 602194, 'earth', 'slam', 'fence'],
    ['虚空主宰', 5, 602193, 'ice', 'star', 'field', 'pulse'],
  ],
  [
    'sky',
    ['清浊蛟使', 0, 602185, 'ice', 'wave', 'pools'],
    ['混元主宰', 5, 602168, 'thunder', 'star', 'rain', 'halo'],
  ],
]
/** The throne halls of the lands of gods and demons. */
export const thrones = tickets.map((ticket, i) => {
  const [picture, ...plans] = courts[i] ?? ['palace' as const]
  const { land, level } = ticket
  const throne = { map: `m360${i + 1}`, name: `${landNames[land]}·主宰殿`, level, picture, ticket }
  // they drop the material that opens the next land
  const holders = holdersOf(throne, plans, () => [[materialOf('so_veredi1'), 100, 3]])
  // `group` is a boss's id in `BossgroupCfg`
  return { ...throne, holders: holders.map((holder, n) => ({ ...holder, group: 701 + 10 * i + n })) }
}) satisfies readonly Den[]

export const dens: readonly Den[] = [...palaces, ...peaks, ...panguLands, ...thrones]
