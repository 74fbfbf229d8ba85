// Skills, painted from the signs and colours that their feature has for them.
import skills from '../../src/combat/skills/pictures'
import { towards } from './palettes'
import { relief } from './suits'
import type { Thing } from './thing'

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
