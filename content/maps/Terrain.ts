// The relief of a map: hills, banks and water.
import type { MapPlan } from './plan'
import { hills } from './random'

/** Width and depth of a cell on the ground, in pixels. */
export const CELL = 50
/** Height of a cell in the picture, in pixels. It is less than its depth, since the camera looks down at an angle. */
export const CELL_HEIGHT = 34
/** Height of the water's surface, in pixels. */
export const WATER = -14
/** How much the camera shortens the way north: pixels in the picture for each pixel on the ground. */
export const SHORTENING = CELL_HEIGHT / CELL
/** A point that rises by a pixel moves up in the picture, by as much as if it had moved this many pixels north. */
export const RISE = Math.sqrt(1 - SHORTENING ** 2) / SHORTENING

/** Cells over which a ramp slopes. */
const RAMP = 7

/** A smooth step: from 0 to 1 while `v` goes from one limit to the other. */
const smooth = (from: number, to: number, v: number) => {
  const t = Math.min(1, Math.max(0, (v - from) / (to - from)))
  return t * t * (3 - 2 * t)
}

/** The shape of a map's ground. Places are in cells, heights in pixels. */
export class Terrain {
  readonly #plan: MapPlan
  /** No ground is higher than this. The tops of hills are uneven, so it lies a little above them. */
  readonly highest: number
  /** The bottom of the deepest water. */
  readonly lowest: number

  constructor(plan: MapPlan) {
    this.#plan = plan
    this.highest = Math.max(0, ...(plan.heights ?? []).map(h => h.height + 14))
    this.lowest = Math.min(0, ...(plan.waters ?? []).map(w => -w.depth))
  }

  /** Cells from a place to the nearest water, negative in it. */
  water(x: number, y: number): number {
    let nearest = 99
    for (const { shape, walled } of this.#plan.waters ?? [])
      nearest = Math.min(nearest, shape(x, y) + (walled ? 0 : ragged(x, y) * 0.7))
    return nearest
  }

  /** Height of the ground at a place: hills with their ramps, less what water has dug. */
  height(x: number, y: number): number {
    let z = 0
    for (const h of this.#plan.heights ?? []) {
      const distance = h.shape(x, y)
      // nothing slopes that far
      if (distance > 9) continue
      // from 0 for a steep side to 1 in the middle of a ramp
      let gentle = 0
      for (const [rx, ry, r] of h.ramps ?? [])
        gentle = Math.max(gentle, 1 - smooth(r * 0.55, r, Math.hypot(x - rx, y - ry)))
      const edge = (h.edge ?? 0.7) * (1 - gentle) + RAMP * gentle
      const rough = ragged(x, y) * 1.1 * (1 - gentle)
      const top = h.height * smooth(edge, 0, distance + rough + edge * 0.1)
      const isOnTop = top > h.height * 0.9
      const bumps = isOnTop ? (hills(x / 3, y / 3) - 0.5) * 6 * (1 - gentle) : 0
      z = Math.max(z, top + bumps)
    }
    for (const { shape, depth, bank = 1.95, walled } of this.#plan.waters ?? []) {
      const distance = shape(x, y) + (walled ? 0 : ragged(x, y) * 0.7)
      // further away than any bank begins
      if (distance >= 1) continue
      // how much of its depth the water has here: a bank begins half a cell outside of its shape
      const dug = walled ? smooth(0.05, -0.15, distance) : smooth(0.45, 0.45 - bank, distance)
      z -= (z + depth) * dug
    }
    return z
  }

  /** Whether raised ground may hide a place. Most of a map is flat, and the exact answer is slow to find. */
  #mayBeHidden(x: number, y: number): boolean {
    for (let d = 0; d <= (this.highest * RISE) / CELL; d += 0.8) if (this.height(x, y + d) > 0) return true
    return false
  }

  /**
   * The ground that is visible at a place of the picture: its y on the ground, its height, and how steep it is (pixels up
   * for each pixel ahead).
   */
  visibleGround(x: number, y: number): { y: number; z: number; steep: number } {
    let z = 0
    // from the highest ground down, since what is higher hides the ground behind it
    if (this.#mayBeHidden(x, y))
      for (let h = this.highest; h > 0; h -= 5)
        if (this.height(x, y + (h * RISE) / CELL) >= h) {
          z = h
          break
        }
    const groundY = y + (z * RISE) / CELL
    const step = 0.15
    const dx = this.height(x + step, groundY) - this.height(x - step, groundY)
    const dy = this.height(x, groundY + step) - this.height(x, groundY - step)
    return { y: groundY, z, steep: Math.hypot(dx, dy) / (2 * step * CELL) }
  }
}

/** Noise that makes natural edges ragged, from -0.5 to 0.5. */
function ragged(x: number, y: number): number {
  return hills(x * 0.55, y * 0.55) * 0.62 + hills(x * 1.7 + 9, y * 1.7) * 0.38 - 0.5
}
