// Skills, painted from the signs and colours that their feature has for them.
import skills from '../../src/combat/skills/pictures'
import { rgb } from './palettes'
import { relief } from './suits'
import type { Thing } from './thing'

/** A colour between this one and another: 0 leaves it as it is. */
function towards(color: string, other: string, share: number): string {
  const to = rgb(other)
  const mixed = rgb(color).map((part, i) => Math.round(255 * (part + ((to[i] ?? 0) - part) * share)))
  return `#${mixed.map(part => part.toString(16).padStart(2, '0')).join('')}`
}

export const magic: Thing[] = Object.entries(skills.skills).flatMap(([id, [sign, color]]) =>
  relief(
    'storm',
    [
      towards(color, '#1a1030', 0.35),
      color,
      towards(color, '#ffffff', 0.72),
      towards(color, '#080a1c', 0.82),
    ],
    sign,
  ).map(thing => ({ ...thing, name: `skill_${id}` })),
)
