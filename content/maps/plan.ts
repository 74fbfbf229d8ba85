import { footprints } from './bodies'
import type { Mood } from './moods'
import { random } from './random'
import type { At, Shape } from './shapes'
import type { Kind, Options } from './studio/things'

export const pavings = ['none', 'slabs', 'bricks', 'plaza', 'marble', 'planked', 'cobbles'] as const
export type Paving = (typeof pavings)[number]

/** Something that stands on the map. Places are in cells, measured on the ground. */
export interface Thing {
  kind: Kind
  x: number
  y: number
  /** Degrees, clockwise as seen from above. */
  turn: number
  size: number
  /** Things of one kind, options and variant look the same. */
  variant: number
  options: object
}

interface Area {
  id: number
  name: string
  /** Whether one may fight there. */
  fight: boolean
  shape: Shape
}

export interface MapPlan {
  id: string
  res: string
  name: string
  cols: number
  rows: number
  mood: Mood
  /** Trodden earth; its edges are ragged. */
  path?: Shape
  sand?: Shape
  /** Where the meadows are golden and strewn with leaves. */
  autumn?: Shape
  /** Later ones lie over earlier ones. */
  paving?: { style: Paving; shape: Shape }[]
  /** Natural banks slope over `bank` cells; walled ones are cut straight. */
  waters?: { shape: Shape; depth: number; bank?: number; walled?: boolean }[]
  /** Raised ground with steep sides, but for ramps of the given radius. */
  heights?: {
    shape: Shape
    height: number
    edge?: number
    ramps?: [x: number, y: number, radius: number][]
  }[]
  things: Thing[]
  areas: Area[]
  /** Ground that one sees but never enters. */
  closed?: Shape
  /** Where small growth like flowers has no place, besides paths, paving and water. */
  bare?: Shape
}

export interface Pose {
  turn?: number
  size?: number
  variant?: number
}

export function put<K extends Kind>(
  kind: K,
  x: number,
  y: number,
  options: Options<K>,
  pose: Pose = {},
): Thing {
  return { kind, x, y, turn: 0, size: 1, variant: 0, options: options as object, ...pose }
}

/** The ground that things stand on, with some cells round them, and room before the doors of houses. */
export function around(things: readonly Thing[], more: number): Shape {
  const boxes = things.flatMap(t => {
    const [c, s] = [
      Math.abs(Math.cos((t.turn * Math.PI) / 180)),
      Math.abs(Math.sin((t.turn * Math.PI) / 180)),
    ]
    const feet = footprints(t)
    const k = t.size / 50
    return (feet.length ? feet : [{ x: 0, y: 0, halfWidth: 30, halfDepth: 20 }]).map(f => ({
      x: t.x + f.x * k * c,
      y: t.y + f.x * k * s,
      w: (f.halfWidth * c + f.halfDepth * s) * k,
      h: (f.halfDepth * c + f.halfWidth * s) * k,
      door: t.kind === 'house' ? 1.8 : 0,
    }))
  })
  return (x, y) => {
    let d = Number.POSITIVE_INFINITY
    for (const b of boxes) {
      const [dx, dy] = [Math.abs(x - b.x) - b.w, Math.abs(y - b.y - b.door / 2) - b.h - b.door / 2]
      d = Math.min(d, Math.max(dx, dy))
    }
    return d - more
  }
}

/** Things strewn over a shape, at least `gap` cells apart and away from `free`. */
export function strew(
  seed: number,
  shape: Shape,
  gap: number,
  within: readonly [left: number, top: number, right: number, bottom: number],
  free: Shape,
  make: (x: number, y: number, random: () => number) => Thing,
): Thing[] {
  const r = random(seed)
  const found: Thing[] = []
  const [left, top, right, bottom] = within
  const near = new Map<string, At[]>()
  const tries = Math.round((((right - left) * (bottom - top)) / (gap * gap)) * 3)
  for (let i = 0; i < tries; i++) {
    const x = left + r() * (right - left)
    const y = top + r() * (bottom - top)
    if (shape(x, y) > 0 || free(x, y) < gap * 0.3) continue
    const [i0, j0] = [Math.floor(x / gap), Math.floor(y / gap)]
    let clear = true
    for (let a = -1; a < 2 && clear; a++)
      for (let b = -1; b < 2 && clear; b++)
        clear = !near.get(`${i0 + a},${j0 + b}`)?.some(p => Math.hypot(p[0] - x, p[1] - y) < gap)
    if (!clear) continue
    const key = `${i0},${j0}`
    near.set(key, [...(near.get(key) ?? []), [x, y]])
    found.push(make(x, y, r))
  }
  return found
}
