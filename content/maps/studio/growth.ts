// Grass, flowers and pebbles, which cover a map without being in its plan.
import { type Mood, skies } from '../moods'
import { put, type Thing } from '../plan'
import { hills, random } from '../random'
import { CELL } from '../Terrain'
import type { Ground } from './Ground'

const flowers = ['#fff6e6', '#f7d04e', '#f49ab8', '#9fb4f4', '#ef7a52']

/** Landscapes with grass, but without flowers. */
const dry = new Set<Mood>(['fortress'])

/** Landscapes without grass. */
const barren = new Set<Mood>(['snow', 'desert', 'volcano', 'tower'])

/** Grass and flowers on the meadows, and pebbles along the shores. Figures walk over all of them. */
export function growth(ground: Ground): Thing[] {
  const { plan } = ground
  if (skies[plan.mood] === 'cave') return []
  const next = random(77)
  const things: Thing[] = []
  const gap = 21
  for (let y = -40; y < plan.rows * CELL + 120; y += gap)
    for (let x = -40; x < plan.cols * CELL + 40; x += gap) {
      const [px, py] = [x + next() * gap, y + next() * gap]
      const here = ground.at(px, py)
      const isShore = here.water > -6 && here.water < 22 && here.paving > 60
      if (isShore && hills(px / 90, py / 90) > 0.5 && next() < 0.5) {
        things.push(
          put(
            'rock',
            px / CELL,
            py / CELL,
            {},
            { turn: next() * 360, size: 0.16 + next() * 0.26, variant: Math.floor(next() * 3) },
          ),
        )
        continue
      }
      if (barren.has(plan.mood)) continue
      const edge = next() * 14
      const isMeadow =
        here.path >= 8 + edge && here.paving >= 4 + edge && here.water >= 30 + edge && here.sand >= 8 + edge
      if (!isMeadow || here.steep > 0.6 || here.z < -8) continue
      const lush = hills(px / 260, py / 260) * 0.7 + hills(px / 70 + 5, py / 70) * 0.3
      if (next() > 0.3 + lush * 0.9) continue
      const [cx, cy] = [px / CELL, py / CELL]
      if (plan.bare && plan.bare(cx, cy) < 0) continue
      const size = 0.7 + lush * 0.5 + next() * 0.25
      const turn = next() * 360
      const bed = hills(px / 190 + 40, py / 190 + 3)
      if (!dry.has(plan.mood) && bed > 0.6 && next() < (bed - 0.56) * 1.7) {
        const kind = Math.floor(hills(px / 420 + 9, py / 420) * 4.99 + next() * 0.9) % flowers.length
        things.push(
          put(
            'tuft',
            cx,
            cy,
            { blades: 6, tall: 13, flower: flowers[kind] as string },
            { turn, size, variant: Math.floor(next() * 3) },
          ),
        )
      } else
        things.push(
          put('tuft', cx, cy, lush > 0.62 && next() < 0.4 ? { blades: 15, tall: 23 } : { blades: 9 }, {
            turn,
            size,
            variant: Math.floor(next() * 5),
          }),
        )
    }
  return things
}
