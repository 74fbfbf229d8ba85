// Destinies (命格): pieces that players hunt for in five stages, each rarer than the one before. One of each kind is
// worn.

import { columnsOf, partOf, scaled } from '../items/sets'
import { type Strength, step, strengthAtLevel } from '../progression'
import { LEVELS } from '../tracks/destiny'

const SYSTEM = 'so_lieming'

/** The kinds: name, picture in the icon set, and the weights of their attributes. */
export const kinds: [name: string, icon: string, weights: Partial<Strength>][] = [
  ['紫微', 'star-pupil', { attack: 3 }],
  ['天机', 'orbital', { attack: 1, hp: 1 }],
  ['太阳', 'sun', { attack: 3 }],
  ['天同', 'heart-inside', { hp: 3 }],
  ['天府', 'ringed-planet', { hp: 2, armour: 3 }],
  ['太阴', 'moon', { hp: 1, armour: 2 }],
  ['天相', 'compass', { attack: 1, hp: 1, armour: 1 }],
  ['七杀', 'star-shuriken', { attack: 2, hp: 1 }],
]

/** A further attribute of each kind. */
const edges = [
  'pkZengShangRate',
  'damageSkill',
  'bossZengShangRate',
  'reductionBossHarm',
  'kangMaBi',
  'pkJianShangRate',
  'kangBaoJi',
  'maBiRate',
]
/** The value of that attribute for each grade, in thousandths. */
const EDGE_VALUES = [5, 6, 7, 8, 10]

interface Grade {
  /** The index of the colour in `QUALITY_COLOR`, from purple on. */
  quality: number
  name: string
  /** The strength, as a part of the best grade's. */
  worth: number
  /** The experience for giving up a piece of level 1. */
  exp: number
  /** The price in crystals. Common grades aren't sold. */
  price?: number
}
/** The grades, from the most common one on. Elsewhere a grade is its index here. */
export const grades: readonly Grade[] = [
  { quality: 3, name: '凡命', worth: 0.4, exp: 10 },
  { quality: 4, name: '贵命', worth: 0.55, exp: 25 },
  { quality: 5, name: '天命', worth: 0.7, exp: 60, price: 60 },
  { quality: 6, name: '帝命', worth: 0.85, exp: 150, price: 180 },
  { quality: 7, name: '神命', worth: 1, exp: 400, price: 540 },
]
/** The item id of a destiny. */
export const pieceOf = (kind: number, grade: number): string => `MG${kind + 1}${grade + 1}`

// ---- levels ----

/** The first level counts for this many levels more than each further one. */
const AHEAD = 3
/** Average price and experience of a hunt. */
const AVERAGE = { price: 1.5, exp: 30 }

/** The experience that the next level costs, so that a player can raise all eight pieces with what he finds. */
export function expFor(level: number): number {
  const { material } = step(SYSTEM, level + 1, LEVELS)
  return Math.round(((material / AVERAGE.price) * AVERAGE.exp) / kinds.length / 10) * 10
}
/** The attributes of a destiny at a level. */
export function gainsOf(kind: number, grade: number, level: number) {
  const whole = strengthAtLevel(SYSTEM, level, LEVELS, AHEAD)
  const { magic, magicPars } = columnsOf(
    partOf({ pieces: kinds }, kind, scaled(grades[grade]?.worth ?? 0, whole)),
  )
  return {
    magic: [...magic, edges[kind] ?? ''],
    magicPars: [...magicPars, String((EDGE_VALUES[grade] ?? 0) / 1000)],
  }
}

// ---- hunting ----

/**
 * For each stage: the weights of the grades, and the chance that the next stage is lit. Otherwise the hunt starts
 * again.
 */
export const stages = [
  { odds: [78, 20, 2, 0, 0], rises: 0.6 },
  { odds: [58, 34, 7, 1, 0], rises: 0.5 },
  { odds: [36, 42, 18, 4, 0], rises: 0.45 },
  { odds: [18, 40, 31, 10, 1], rises: 0.4 },
  { odds: [0, 30, 42, 23, 5], rises: 0 },
]
/** The price of a hunt at each stage. It rises with the number of hunts on a day: see `ranges`. */
const prices = [1, 1, 2, 2, 3]
const ranges: [from: number, to: number, times: number][] = [
  [0, 49, 1],
  [50, 99, 2],
  // without an end
  [100, 99_999, 3],
]
/** The price in charms of lighting a stage at once. Only the fourth is sold. */
const jumps = [0, 0, 0, 40, 0]
/** The price of a hunt by its stage, and by the number of hunts on that day. */
export const costs = ranges.flatMap(([from, to, times]) =>
  stages.map((_, i) => ({
    index: i + 1,
    range: [from, to] as [number, number],
    count: (prices[i] ?? 1) * times,
    diamond: jumps[i] ?? 0,
  })),
)
/** The crystals that a hunt gives at each stage. */
export const crystalsByStage = [1, 1, 2, 3, 4]

// ---- room ----

/**
 * The conditions of each slot: rebirths, price in charms, and day of the server. The first two are open from the start.
 */
export const slots: [rebirths: number, cost: number, day: number][] = [
  [0, 0, 1],
  [0, 0, 1],
  [1, 0, 1],
  [3, 60, 1],
  [5, 120, 2],
  [7, 200, 3],
  [9, 300, 4],
  [12, 450, 5],
]
/** How many slots are open from the start. */
export const OPEN = 2
/** How many hunted pieces can wait to be picked up. */
export const HUNT_BAG = 20
/** The cells on each page of the bag. */
export const PAGE = 20
/** The price of each page of the bag in charms. */
export const pagePrices = [0, 60, 120, 240]
