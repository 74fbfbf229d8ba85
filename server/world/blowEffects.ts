import type { BlowEffects, SkillRow } from '../../src/combat/tables'

/** All special effects that skills and gear can give to a fighter's blows. */
const effects: readonly (keyof BlowEffects)[] = [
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

/** Whether a skill works by itself, without being cast. */
export const isPassive = ({ type }: SkillRow): boolean => type === 1
/** Whether the fighter rushes to the place that he aims at: the last entry of a `SkillAction`. */
export const isRush = ({ action }: SkillRow): boolean => action?.[4] === 1

/** The special effects that a figure's passive skills give to its blows. */
export const blowEffectsOf = (skills: readonly SkillRow[]): BlowEffects =>
  sumBlowEffects(skills.filter(isPassive))

/** The sum of several sets of special effects. */
export function sumBlowEffects(sets: Iterable<BlowEffects>): BlowEffects {
  const sum: BlowEffects = {}
  for (const set of sets)
    for (const effect of effects) {
      const value = set[effect]
      if (value) sum[effect] = (sum[effect] ?? 0) + value
    }
  return sum
}
