// Which things on a map give light.
import { skies } from '../moods'
import type { Thing } from '../plan'
import { CELL } from '../Terrain'
import type { Ground } from './Ground'
import { rgb } from './Mesh'
import type { Lamp } from './Painter'

/** The lights of all things on a map. Lamps shine further and brighter where the landscape is dark. */
export function lampsOf(things: readonly Thing[], ground: Ground): Lamp[] {
  const { mood } = ground.plan
  const isDark = skies[mood] === 'cave' || mood === 'palace' || mood === 'tower'
  const lamps: Lamp[] = []
  for (const t of things) {
    /** A light at the height `z` above the thing's ground. Height and reach are in pixels. */
    const glow = (z: number, reach: number, hex: string, strength: number): Lamp => {
      const [r, g, b] = rgb(hex)
      return {
        x: t.x * CELL,
        // a little in front of the thing's middle
        y: t.y * CELL + 14,
        z: ground.terrain.height(t.x, t.y) + z * t.size,
        reach: reach * Math.sqrt(t.size),
        // light is added up in linear colours, those of the screen are not (gamma 2.2)
        color: [r ** 2.2 * strength, g ** 2.2 * strength, b ** 2.2 * strength],
      }
    }
    const add = (...light: Parameters<typeof glow>) => lamps.push(glow(...light))
    const color = (t.options as { color?: string }).color
    // height above the ground, reach, colour, strength
    if (t.kind === 'crystal') add(70, 420, color ?? '#58d8e8', 4)
    else if (t.kind === 'lamp')
      add(isDark ? 90 : 120, isDark ? 480 : 190, color ?? '#ffb45c', isDark ? 3.4 : 0.7)
    else if (t.kind === 'cresset') add(100, 520, color ?? '#ff9a44', isDark ? 3.6 : 0.8)
    else if (t.kind === 'stairway') add(190, 520, color ?? '#ffd88a', 3)
    else if (t.kind === 'seal')
      add(30, (t.options as { radius: number }).radius * 1.3, color ?? '#e0512e', 1.2)
    else if (t.kind === 'thunderPillar') add(120, 260, color ?? '#62d6f4', 1.1)
    else if (t.kind === 'hearth') add(30, 230, '#ff9440', 0.9)
    else if (t.kind === 'brazier') add(70, 260, '#ff9440', 1)
    else if (t.kind === 'gatehouse') add(60, 300, '#ffb060', 0.8)
    else if (t.kind === 'colonnade') {
      // one light in each half, since it is long
      const { length } = t.options as { length: number }
      lamps.push(...[-0.3, 0.3].map(k => ({ ...glow(120, 330, '#ff7a48', 1.5), x: t.x * CELL + k * length })))
    } else if (t.kind === 'cityGate') add(60, 260, '#ffb060', 1.6)
    else if (t.kind === 'house' && !isDark) add(150, 210, '#ff9a4a', 0.45)
  }
  return lamps
}
