import type { Gifts, SkillRow } from '../../src/combat/tables'

const kinds = [
  ...(['lucky', 'fatal', 'superb', 'deadly', 'drain', 'immune', 'strikesBack', 'shields'] as const),
  ...(['cuts', 'slashes', 'venom', 'divine', 'rends', 'awes', 'flays'] as const),
]

export const isPassive = ({ type }: SkillRow): boolean => type === 1

/** What a figure's passive skills give it for each blow. */
export const giftsOf = (skills: readonly SkillRow[]): Gifts => together(skills.filter(isPassive))

export function together(gifts: Iterable<Gifts>): Gifts {
  const all: Gifts = {}
  for (const one of gifts) for (const kind of kinds) if (one[kind]) all[kind] = (all[kind] ?? 0) + one[kind]
  return all
}
