// Gems (宝石): their names and attributes, and how many players find.
import type { Drop } from '../../src/world/tables'
import { materialOf } from '../materials'
import {
  character,
  HIGHEST_LEVEL,
  makeRising,
  minutesFrom,
  rangeAround,
  type Strength,
  share,
} from '../progression'

/** The player's levels from which on gems of level 1, 2 and so on are found. */
export const gemLevels = [35, 52, 71, 90, 110, 130, 150, 170, 190, 205, 220, 235]
/** The player's level at which better gems are found. */
const until = (gemLv: number): number => gemLevels[gemLv] ?? HIGHEST_LEVEL
/**
 * The level of the best gems that players of a level find, and the share of their gems that are of that level by now.
 */
export function bestAt(level: number): { gemLv: number; share: number } {
  const gemLv = gemLevels.findLastIndex(start => start <= level) + 1
  const from = gemLevels[gemLv - 1] ?? 0
  return { gemLv, share: (level - from) / (until(gemLv) - from) }
}

interface Kind {
  type: number
  name: string
  icon: string
  /** The share of all gems' strength that the gems of this kind give together. */
  gives: Strength
  /** A further attribute, worth this share of the character's own attack or life for all gems together. */
  extra: readonly [id: string, name: string, of: 'attack' | 'hp', part: number]
}
/** The type of gems that give a little of everything. */
export const RAINBOW = 10
/** The kinds of gems. */
export const gemKinds: readonly Kind[] = [
  {
    type: 1,
    name: '红宝石',
    icon: 'cut-diamond',
    gives: { attack: 0.8, hp: 0, armour: 0 },
    extra: ['qieGeDamageValue', '切割伤害', 'attack', 0.05],
  },
  {
    type: 2,
    name: '翡翠',
    icon: 'emerald',
    gives: { attack: 0, hp: 0.8, armour: 0 },
    extra: ['xiHpValue', '固定吸血', 'hp', 0.0004],
  },
  {
    type: 3,
    name: '蓝宝石',
    icon: 'rupee',
    gives: { attack: 0, hp: 0, armour: 0.8 },
    extra: ['renXingValue', '韧性', 'attack', 0.1],
  },
  {
    type: RAINBOW,
    name: '七彩石',
    icon: 'crystal-shine',
    gives: { attack: 0.2, hp: 0.2, armour: 0.2 },
    extra: ['kangXiHpValue', '抵抗吸血', 'hp', 0.0004],
  },
]
/** The item id of a gem. */
export const gemId = (type: number, gemLv: number): string =>
  `27${String(type).padStart(2, '0')}${String(gemLv).padStart(2, '0')}`

/** The number of slots; each holds one gem of every kind. */
const SLOTS = 10
/** The player's level by which all holes for gems are open. */
export const ALL_OPEN = 95
/** The strength of one gem for each level. A full set gives what the plan has for gems when the next level is found. */
const strengthsOf = ({ gives }: Kind): Strength[] =>
  makeRising(
    gemLevels.map((_, i) => {
      const level = until(i + 1)
      const each = share('so_baoshi', Math.max(level, ALL_OPEN)) / SLOTS
      const { hp, attack, armour } = character(level)
      return {
        hp: hp * gives.hp * each,
        attack: attack * gives.attack * each,
        armour: armour * gives.armour * each,
      }
    }),
  )

/** The value of the further attribute: it grows by at least a point with each level. */
const extraOf = ({ extra: [, , of, part] }: Kind, gemLv: number): number =>
  gemLv - 1 + Math.ceil((character(until(gemLv))[of] * part) / SLOTS)

interface GemAttribute {
  /** The attributes that have the value. */
  ids: readonly string[]
  name: string
  value: string
}
/** The attributes of a gem, for its row and its tip. */
export function attributesOfGem(kind: Kind, gemLv: number): GemAttribute[] {
  const { hp, attack, armour } = strengthsOf(kind)[gemLv - 1] as Strength
  const gifts: GemAttribute[] = [
    { ids: ['hpValue'], name: '生命', value: hp ? String(Math.max(1, Math.round(hp))) : '' },
    {
      ids: ['pAttackValue', 'mAttackValue', 'dAttackValue'],
      name: '攻击',
      value: attack ? rangeAround(attack) : '',
    },
    { ids: ['pDefenseValue', 'mDefenseValue'], name: '物魔双防', value: armour ? rangeAround(armour) : '' },
    { ids: [kind.extra[0]], name: kind.extra[1], value: String(extraOf(kind, gemLv)) },
  ]
  return gifts.filter(({ value }) => value)
}

// ---- drops ----

/** Strong monsters and bosses that a player kills in an hour, and how often a boss's drops are drawn. */
export const HUNT = { elites: 12, bosses: 3, chances: 3 }
/** How many gems of the three ordinary kinds a player finds before better ones appear; he has to merge the rest. */
const FINDS = 30
/** The least chance for a gem, from 0 to 1. */
const LEAST_CHANCE = 0.06

/** The gems that a strong monster drops, with the material that opens holes for them. */
export function gemsAt(level: number, chances = 1): Drop[] {
  const { gemLv } = bestAt(level)
  if (!gemLv) return []
  const hours = minutesFrom(gemLevels[gemLv - 1] ?? 0, until(gemLv)) / 60
  const kills = hours * (HUNT.elites + HUNT.bosses * HUNT.chances)
  const chance = Math.min(1, Math.max(LEAST_CHANCE, FINDS / kills))
  // each kind has its own draw, and the three ordinary ones share the chance
  const percent = Math.round((chance * 100) / 3)
  // rainbow gems appear late: their hole only opens when the others hold gems of the third level
  const kinds = gemKinds.filter(({ type }) => type !== RAINBOW || gemLv > 2)
  return [
    [materialOf('so_baoshi'), 60, chances],
    ...kinds.flatMap(({ type }) =>
      Array.from({ length: chances }, (): Drop => [gemId(type, gemLv), percent]),
    ),
  ]
}
