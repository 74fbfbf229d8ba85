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
  // all places and distances are in pixels, and distances are negative inside
  const gap = 21
  for (let top = -40; top < plan.rows * CELL + 120; top += gap)
    for (let left = -40; left < plan.cols * CELL + 40; left += gap) {
      const [x, y] = [left + next() * gap, top + next() * gap]
      const [cellX, cellY] = [x / CELL, y / CELL]
      const here = ground.at(x, y)
      const isShore = here.water > -6 && here.water < 22
      const isNearPaving = here.paving <= 60
      // pebbles lie in patches along the shore
      if (isShore && !isNearPaving && hills(x / 90, y / 90) > 0.5 && next() < 0.5) {
        const pose = { turn: next() * 360, size: 0.16 + next() * 0.26, variant: Math.floor(next() * 3) }
        things.push(put('rock', cellX, cellY, {}, pose))
        continue
      }
      if (barren.has(plan.mood)) continue
      // meadows keep away from everything else, but not everywhere equally far
      const ragged = next() * 14
      const isMeadow =
        here.path >= 8 + ragged &&
        here.paving >= 4 + ragged &&
        here.water >= 30 + ragged &&
        here.sand >= 8 + ragged
      if (!isMeadow || here.steep > 0.6 || here.z < -8) continue
      /** How dense and high the grass is, from 0 to 1. */
      const lush = hills(x / 260, y / 260) * 0.7 + hills(x / 70 + 5, y / 70) * 0.3
      if (next() > 0.3 + lush * 0.9) continue
      if (plan.bare && plan.bare(cellX, cellY) < 0) continue
      const size = 0.7 + lush * 0.5 + next() * 0.25
      const turn = next() * 360
      // flowers grow in beds, where this noise is high, and are densest in their middle
      const bed = hills(x / 190 + 40, y / 190 + 3)
      if (!dry.has(plan.mood) && bed > 0.6 && next() < (bed - 0.56) * 1.7) {
        // those near each other have the same colour, but for a few
        const kind = Math.floor(hills(x / 420 + 9, y / 420) * 4.99 + next() * 0.9) % flowers.length
        const options = { blades: 6, tall: 13, flower: flowers[kind] as string }
        things.push(put('tuft', cellX, cellY, options, { turn, size, variant: Math.floor(next() * 3) }))
        continue
      }
      const isTall = lush > 0.62 && next() < 0.4
      const options = isTall ? { blades: 15, tall: 23 } : { blades: 9 }
      things.push(put('tuft', cellX, cellY, options, { turn, size, variant: Math.floor(next() * 5) }))
    }
  return things
}
