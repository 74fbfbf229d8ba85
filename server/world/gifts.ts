import type { Gifts, SkillRow } from '../../src/combat/tables'

const kinds = ['lucky', 'fatal', 'superb', 'deadly', 'drain', 'immune', 'strikesBack'] as const

export const isPassive = ({ type }: SkillRow): boolean => type === 1

/** What somebody's passive skills give it for each blow. */
export function giftsOf(skills: readonly SkillRow[]): Gifts {
  const all: Gifts = {}
  for (const skill of skills.filter(isPassive))
    for (const kind of kinds) if (skill[kind]) all[kind] = (all[kind] ?? 0) + skill[kind]
  return all
}
