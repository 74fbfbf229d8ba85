import { type Mood, skies } from '../moods'
import { put, type Thing } from '../plan'
import { hills, random } from '../random'
import type { Ground } from './Ground'

const flowers = ['#fff6e6', '#f7d04e', '#f49ab8', '#9fb4f4', '#ef7a52']

/** Where grass grows, but nothing that blooms. */
const dry = new Set<Mood>(['fortress'])

/** Where nothing green grows by itself. */
const barren = new Set<Mood>(['snow', 'desert', 'volcano', 'tower'])

/** Grass and flowers over the meadows: small, everywhere, and in nobody's way. */
export function growth(ground: Ground): Thing[] {
  const { plan } = ground
  if (skies[plan.mood] === 'cave') return []
  const r = random(77)
  const found: Thing[] = []
  const gap = 21
  for (let y = -40; y < plan.rows * 50 + 120; y += gap)
    for (let x = -40; x < plan.cols * 50 + 40; x += gap) {
      const [px, py] = [x + r() * gap, y + r() * gap]
      const at = ground.at(px, py)
      if (at.water > -6 && at.water < 22 && at.paving > 60 && hills(px / 90, py / 90) > 0.5 && r() < 0.5) {
        found.push(
          put(
            'rock',
            px / 50,
            py / 50,
            {},
            { turn: r() * 360, size: 0.16 + r() * 0.26, variant: Math.floor(r() * 3) },
          ),
        )
        continue
      }
      if (barren.has(plan.mood)) continue
      const edge = r() * 14
      if (
        at.path < 8 + edge ||
        at.paving < 4 + edge ||
        at.water < 30 + edge ||
        at.sand < 8 + edge ||
        at.steep > 0.6 ||
        at.z < -8
      )
        continue
      const lush = hills(px / 260, py / 260) * 0.7 + hills(px / 70 + 5, py / 70) * 0.3
      if (r() > 0.3 + lush * 0.9) continue
      const [cx, cy] = [px / 50, py / 50]
      if (plan.bare && plan.bare(cx, cy) < 0) continue
      const size = 0.7 + lush * 0.5 + r() * 0.25
      const turn = r() * 360
      const bed = hills(px / 190 + 40, py / 190 + 3)
      if (!dry.has(plan.mood) && bed > 0.6 && r() < (bed - 0.56) * 1.7) {
        const kind = Math.floor(hills(px / 420 + 9, py / 420) * 4.99 + r() * 0.9) % flowers.length
        found.push(
          put(
            'tuft',
            cx,
            cy,
            { blades: 6, tall: 13, flower: flowers[kind] as string },
            { turn, size, variant: Math.floor(r() * 3) },
          ),
        )
      } else
        found.push(
          put('tuft', cx, cy, lush > 0.62 && r() < 0.4 ? { blades: 15, tall: 23 } : { blades: 9 }, {
            turn,
            size,
            variant: Math.floor(r() * 5),
          }),
        )
    }
  return found
}
