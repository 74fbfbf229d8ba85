import type { Look } from '../../engine/page/pictures'

/**
 * Icons for the pictures that the game names. Each feature lists its own in a `pictures.ts`: by the full name, by a
 * word in the name (most are pinyin), or by the id of a skill. For items, skills and heads, the design tables may also
 * name an icon directly ("itemicon/health-potion.png").
 */
export interface Pictures {
  names?: Record<string, Look>
  /** By a word in the name. The longest matching word counts. */
  words?: Record<string, Picture>
  skills?: Record<string, Picture>
}
type Picture = readonly [icon: string, color?: string]

export const GOLD = '#f2c14e'
export const JADE = '#57d6ae'
export const RED = '#ef5a45'
export const BLUE = '#5fb4f5'
export const GREY = '#9fabad'
export const SHADE = '#3d4c50'

/** Merges the pictures of all features. Two features must not have the same name, or one would replace the other. */
export function gather<K extends keyof Pictures>(
  all: readonly Pictures[],
  kind: K,
): NonNullable<Pictures[K]> {
  const pictures: Record<string, unknown> = {}
  for (const [name, look] of all.flatMap(file => Object.entries(file[kind] ?? {}))) {
    if (name in pictures) throw new Error(`two features have a picture for "${name}"`)
    pictures[name] = look
  }
  return pictures as NonNullable<Pictures[K]>
}
