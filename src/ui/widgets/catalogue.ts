import type { Look } from '../../engine/page/pictures'

/**
 * What the pictures that the game names look like until somebody draws them. Each feature tells of its own in a
 * `pictures.ts`: by their whole name, by a word in it (most are pinyin), or, for skills, by their id. Items, skills and heads
 * also find the icon that the design tables name themselves ("itemicon/health-potion.png").
 */
export interface Pictures {
  names?: Record<string, Look>
  /** The longest that a name has in it decides. */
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

/** All of one kind. What two features tell of would be drawn as one of them likes. */
export function gather<K extends keyof Pictures>(
  all: readonly Pictures[],
  kind: K,
): NonNullable<Pictures[K]> {
  const found: Record<string, unknown> = {}
  for (const [name, look] of all.flatMap(one => Object.entries(one[kind] ?? {}))) {
    if (name in found) throw new Error(`two features have a picture for "${name}"`)
    found[name] = look
  }
  return found as NonNullable<Pictures[K]>
}
