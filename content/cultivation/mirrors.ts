// The mirrors of gods and demons (神魔宝鉴). Each holds an old treasure and is raised with items from the treasury (宝库).
// The total level of all mirrors gives further bonuses.

import { columnsOf, scaled } from '../items/sets'
import { HIGHEST_LEVEL, type Strength, shareAtLevel, strengthFrom } from '../progression'
import { systems } from '../systems'

const SYSTEM = 'so_shenmobaojian'

interface Mirror {
  id: string
  name: string
  /** The rarity: 3 is the most common, 5 the rarest. */
  type: number
  /** The picture of its items in the icon set, and the id of the effect that shows the treasure. */
  icon: string
  effect: number
}
const list: [type: number, name: string, icon: string, effect: number][] = [
  [3, '镇魂钟', 'ringing-bell_2', 46101],
  [3, '引路灯', 'magic-lamp', 46102],
  [3, '藏天葫', 'drink-me', 46103],
  [3, '沧海珠', 'orb-direction_2', 46105],
  [4, '照妖镜', 'mirror-mirror', 46104],
  [4, '阴阳印', 'yin-yang_2', 46106],
  [4, '吞金蟾', 'frog', 46151],
  [5, '玲珑塔', 'pagoda', 46107],
  [5, '造化鼎', 'cauldron', 46108],
  [5, '万剑匣', 'sword-array', 46152],
]
export const mirrors: readonly Mirror[] = list.map(([type, name, icon, effect], i) => ({
  id: String(42_001 + i),
  name,
  type,
  icon,
  effect,
}))

/** The highest level of a mirror. */
export const LEVELS = 10
/** A mirror's next level needs this total level of all mirrors for each level that the mirror has. */
const TOTAL_PER_LEVEL = 5

/**
 * For each rarity: the weight of its mirrors in the treasury, and how many more items each level costs than the last.
 */
const rarities: Record<number, { weight: number; more: number }> = {
  3: { weight: 13, more: 7.5 },
  4: { weight: 10, more: 5.6 },
  5: { weight: 6, more: 3.2 },
}
/** The weight of a mirror among the prizes of the treasury. */
export const weightOf = ({ type }: Mirror): number => rarities[type]?.weight ?? 0

/** The first level counts for this many levels more than each further one. */
const AHEAD = 4
/** The strength at a level, as a part of that at the highest. */
const grownAt = (level: number): number => shareAtLevel(level, LEVELS, AHEAD)

/** How many items the next level costs. */
const piecesFor = ({ type }: Mirror, level: number): number =>
  Math.ceil(1 + level * (rarities[type]?.more ?? 0))

/** How the attributes are shared between the mirrors' levels and the bonuses for the total level. */
const PARTS = { levels: 0.8, suits: 0.2 }
/** A share of what the system gives at the highest player level. */
const shareOfAll = (share: number): Strength => scaled(share, strengthFrom(SYSTEM, HIGHEST_LEVEL))

export const mirrorRows = mirrors.flatMap(mirror =>
  Array.from({ length: LEVELS + 1 }, (_, lv) => {
    const { magic: magics, magicPars: magicsPars } = columnsOf(
      shareOfAll((PARTS.levels * grownAt(lv)) / mirrors.length),
    )
    return {
      baojian_id: mirror.id,
      lv,
      magics,
      magicsPars,
      // the first two levels of a mirror need no total
      needAllLv: lv < 2 ? 0 : lv * TOTAL_PER_LEVEL,
      ...(lv < LEVELS && { needItem: [[mirror.id, piecesFor(mirror, lv)]] as [string, number][] }),
    }
  }),
)

/** The total levels that bring a further bonus. */
const RESONANCES = [5, 15, 30, 50, 75, 100]
/** The bonuses for the total level of all mirrors. */
export const resonances = RESONANCES.map((needLevel, i) => {
  const { magic: magics, magicPars: magicsPars } = columnsOf(
    shareOfAll((PARTS.suits * (i + 1)) / RESONANCES.length),
  )
  return { sultLv: i + 1, needLevel, magics, magicsPars }
})

/** Hours from one free draw to the next. */
export const FREE_AFTER = 8
/** The player level at which the system opens. */
export const openLevel = systems[SYSTEM].opens
