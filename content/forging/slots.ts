// Systems that raise equipment slots one by one: the highest level, the price, and the attributes of each slot.
import { HIGHEST_LEVEL, minutesFrom, rangeAround, type Strength, step } from '../progression'
import { type SystemId, systems } from '../systems'

interface SlotSystem {
  /** The highest level of a slot. */
  levels: number
  /** The highest level before the steps were made larger, for characters from that time. */
  formerLevels?: number
  /** The share of the system's strength that each slot gives, or the number of slots if all give the same. */
  slotShares: readonly Partial<Strength>[] | number
  /**
   * What a level costs for all slots together, in prices of an ordinary slot: by default their number. It differs where
   * some slots cost more or less; how much, the system's own table says (`part` in `priceOf`).
   */
  priceSum?: number
  /** Slots of other equipment that need the same material, once the system `from` is open. */
  shared?: { from: SystemId; slots: number }
  /** The fewest pieces of the material that a level costs. */
  leastPieces?: (level: number) => number
}

/**
 * The shares of the ten ordinary slots: weapon, clothes, helmet, necklace, two bracelets, two rings, belt, boots.
 */
const ordinaryShares: readonly Partial<Strength>[] = [
  { attack: 0.6 },
  { hp: 0.3, armour: 0.4 },
  { hp: 0.12, armour: 0.2 },
  { attack: 0.14, hp: 0.1 },
  { hp: 0.06, armour: 0.1 },
  { hp: 0.06, armour: 0.1 },
  { attack: 0.13, hp: 0.08 },
  { attack: 0.13, hp: 0.08 },
  { hp: 0.1, armour: 0.1 },
  { hp: 0.1, armour: 0.1 },
]

const equalShare = (part: number): Strength => ({ hp: part, attack: part, armour: part })

const list = {
  // weapon and clothes cost twice as much, so ten slots cost as much as 12; every two levels cost one more stone
  so_qianghua: {
    levels: 24,
    formerLevels: 60,
    slotShares: ordinaryShares,
    priceSum: 12,
    leastPieces: level => 1 + Math.floor(level / 2),
  },
  so_fumo: {
    levels: 20,
    formerLevels: 40,
    slotShares: ordinaryShares,
    shared: { from: 'so_shengxiao', slots: 12 },
  },
  // the seven holy artifacts
  so_juexing: { levels: 15, formerLevels: 30, slotShares: 7 },
  so_zhuzai: { levels: 25, slotShares: ordinaryShares },
  // hat, shield, and a little for blade, dragon and seal: the equipment itself gives the other part of the system's
  // strength. Hat and shield count 1 in `priceSum`, the others 0.4 together, in proportion to what they give
  so_cuilian: { levels: 25, slotShares: [0.25, 0.25, 0.04, 0.03, 0.03].map(equalShare), priceSum: 2.4 },
  // together 0.6 of the system's strength: the treasures in these slots give the rest
  so_lianbao: { levels: 10, slotShares: Array(12).fill(equalShare(0.05)) },
  so_shenmofumo: { levels: 40, slotShares: ordinaryShares },
  so_shenmojinglian: { levels: 30, slotShares: ordinaryShares },
  so_shenmozhuzai: { levels: 20, slotShares: ordinaryShares },
  so_shenmofuling: { levels: 20, slotShares: ordinaryShares },
} satisfies Partial<Record<SystemId, SlotSystem>>
export type SlotSystemId = keyof typeof list
const plans: Record<SlotSystemId, SlotSystem> = list

/** The ids of all systems that raise equipment slots one by one. */
export const slotSystems = Object.keys(list) as SlotSystemId[]
/** Whether a system raises equipment slots one by one. */
export const hasSlots = (id: string): id is SlotSystemId => id in plans

const countOf = ({ slotShares }: SlotSystem): number =>
  typeof slotShares === 'number' ? slotShares : slotShares.length
/** The highest level of a slot. */
export const highestLevel = (id: SlotSystemId): number => plans[id].levels
/** The numbers of a system's slots, from 0. */
export const slotsOf = (id: SlotSystemId): number[] => [...Array(countOf(plans[id])).keys()]

/** Converts a slot's level from the time of the smaller steps, when the highest was `formerLevels`. */
export const convertFormerLevel = (id: SlotSystemId, level: number): number =>
  Math.round((level * plans[id].levels) / (plans[id].formerLevels ?? plans[id].levels))

/** The player's level at which all slots should have reached a level. */
const dueAt = (id: SlotSystemId, level: number): number =>
  systems[id].opens + ((HIGHEST_LEVEL - systems[id].opens) * level) / plans[id].levels

/** The level of the slots of a player who keeps up with his own level. */
export function usualSlotLevel(id: SlotSystemId, playerLevel: number): number {
  const { opens } = systems[id]
  return Math.max(0, Math.floor(((playerLevel - opens) * plans[id].levels) / (HIGHEST_LEVEL - opens)))
}

/** The price of a level for one slot; `part` is its share of an ordinary price. */
export function priceOf(id: SlotSystemId, level: number, part = 1): { coins: number; pieces: number } {
  const plan = plans[id]
  const { priceSum = countOf(plan), leastPieces = () => 1 } = plan
  const { coins, material } = step(id, level, plan.levels)
  return {
    coins: roundPrice((coins * part) / priceSum),
    pieces: Math.max(leastPieces(level), Math.round((material * part) / priceSum)),
  }
}

/** Rounds a price to two digits. */
function roundPrice(coins: number): number {
  const unit = 10 ** Math.max(0, Math.floor(Math.log10(Math.max(1, coins))) - 1)
  return Math.max(1, Math.round(coins / unit) * unit)
}

/** The factor by which players find more than they need, since some attempts fail. */
const SPARE = 1.15
/** The pieces of a system's material that an hour of hunting brings: enough for all slots, and some more. */
export function foundBySlots(id: SlotSystemId, playerLevel: number): number {
  const plan = plans[id]
  const level = Math.min(plan.levels, usualSlotLevel(id, Math.max(playerLevel, systems[id].opens)) + 1)
  const hours = minutesFrom(dueAt(id, level - 1), dueAt(id, level)) / 60
  const { priceSum = countOf(plan), shared } = plan
  /** The slots of other equipment that use up the same material. */
  const others = shared && playerLevel >= systems[shared.from].opens ? shared.slots : 0
  return (priceOf(id, level).pieces * (priceSum + others) * SPARE) / hours
}

// ---- attributes ----

/** The least strength for each level, so that the first levels show, too. */
const LEAST_PER_LEVEL: Strength = { hp: 40, attack: 6, armour: 4 }
/** Three kinds of attack, two of defence, and life: `attributesOfSlot` lists their values in the same order. */
const attributeIds = [
  'pAttackValue',
  'mAttackValue',
  'dAttackValue',
  'pDefenseValue',
  'mDefenseValue',
  'hpValue',
]

/** The attributes of a slot, the same ones at all levels, with their values at the given one. */
export function attributesOfSlot(
  id: SlotSystemId,
  slot: number,
  level: number,
): [ids: string[], values: string[]] {
  if (!level) return [[], []]
  const { levels, slotShares } = plans[id]
  const slotShare = typeof slotShares === 'number' ? equalShare(1 / slotShares) : slotShares[slot]
  const total = step(id, level, levels).gives
  // without the subtracted trifle a rounding error of the product could add a whole point
  const amount = (of: keyof Strength) =>
    Math.ceil(Math.max(total[of], LEAST_PER_LEVEL[of] * level) * (slotShare?.[of] ?? 0) - 1e-9)
  const [attack, armour, hp] = [amount('attack'), amount('armour'), amount('hp')]
  const values = [
    ...Array(3).fill(attack && rangeAround(attack)),
    ...Array(2).fill(armour && rangeAround(armour)),
    hp && String(hp),
  ]
  // attributes that the slot doesn't raise are left out
  const filled = [...attributeIds.keys()].filter(i => values[i])
  return [filled.map(i => attributeIds[i] ?? ''), filled.map(i => values[i])]
}

/** The share that a slot at its highest level adds to the base attributes of the piece in it. */
const HIGHEST_BONUS = 0.04
/** The columns for the share that a slot adds at a level: the share and its text. */
export function bonusOf(id: SlotSystemId, level: number): { desc?: string; magicPars2?: number } {
  const share = Math.round((HIGHEST_BONUS * level * 10_000) / highestLevel(id)) / 10_000
  return share ? { desc: `装备基础属性+${Math.round(share * 10_000) / 100}%`, magicPars2: share } : {}
}
