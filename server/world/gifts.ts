import type { Gifts, SkillRow } from '../../src/combat/tables'

/** All special effects that skills and gear can give to a fighter's blows. */
const effects: readonly (keyof Gifts)[] = [
  'lucky',
  'fatal',
  'superb',
  'deadly',
  'drain',
  'immune',
  'strikesBack',
  'shields',
  'cuts',
  'slashes',
  'venom',
  'divine',
  'rends',
  'awes',
  'flays',
]

export const isPassive = ({ type }: SkillRow): boolean => type === 1
/** Whether the fighter rushes to the place that he aims at: the last entry of a `SkillAction`. */
export const isRush = ({ action }: SkillRow): boolean => action?.[4] === 1

/** The special effects that a figure's passive skills give to its blows. */
export const giftsOf = (skills: readonly SkillRow[]): Gifts => sumGifts(skills.filter(isPassive))

/** The sum of several sets of special effects. */
export function sumGifts(gifts: Iterable<Gifts>): Gifts {
  const all: Gifts = {}
  for (const gift of gifts)
    for (const effect of effects) {
      const value = gift[effect]
      if (value) all[effect] = (all[effect] ?? 0) + value
    }
  return all
}
