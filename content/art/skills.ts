// The icons of skills. Their signs and colours are in src/combat/skills/pictures.ts.
import skills from '../../src/combat/skills/pictures'
import { towards } from './palettes'
import { relief } from './suits'
import type { Colors, Thing } from './thing'

/** The colours of an icon: plate, rim, sign, shadow of the sign. */
const shades = (color: string): Colors => [
  towards(color, '#1a1030', 0.35),
  color,
  towards(color, '#ffffff', 0.72),
  towards(color, '#080a1c', 0.82),
]

export const magic: Thing[] = Object.entries(skills.skills).map(([id, [sign, color]]) =>
  // "storm" is the plate with swirling clouds
  relief('storm', shades(color), sign, `skill_${id}`),
)
