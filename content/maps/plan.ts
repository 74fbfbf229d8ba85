// The plan of a map: what its ground is like, and what stands on it. All places are in cells.
import { footprints } from './bodies'
import type { Mood } from './moods'
import { random } from './random'
import type { Point, Shape } from './shapes'
import type { Kind, Options } from './studio/things'
import { CELL } from './Terrain'

/** The styles of floors. The shaders know each by its index; 'none' is ground without a floor. */
export const pavings = ['none', 'slabs', 'bricks', 'plaza', 'marble', 'planked', 'cobbles'] as const
export type Paving = (typeof pavings)[number]

/** A building, plant or other thing on the map. */
export interface Thing {
  kind: Kind
  x: number
  y: number
  /** Degrees, clockwise as seen from above. */
  turn: number
  /** 1 is the usual size of its kind. */
  size: number
  /** Which of the random shapes of its kind: things with the same kind, options and variant look the same. */
  variant: number
  options: object
}

interface Area {
  /**
   * The number by which an area is closed and opened again: area 1 holds the gates on the maps of contests
   * (`src/pvp/Gates.ts`), area 2 the camp fire in the town (`src/world/map/mapFurniture.ts`). Elsewhere these
   * numbers mean nothing special.
   */
  id: number
  name: string
  /** Whether players may fight each other there. */
  fight: boolean
  shape: Shape
}

export interface MapPlan {
  id: string
  /** The name of the folder with its pictures: the id without its "m". */
  res: string
  name: string
  cols: number
  rows: number
  mood: Mood
  /** Paths of trodden earth, with ragged edges. */
  path?: Shape
  sand?: Shape
  /** Meadows that are golden and covered with leaves. */
  autumn?: Shape
  /** Stone and wooden floors. Later ones lie over earlier ones. */
  paving?: { style: Paving; shape: Shape }[]
  /**
   * Rivers and lakes, and the chasms around land over the clouds; `depth` is in pixels. Their banks slope over `bank`
   * cells, or are cut straight if `walled`.
   */
  waters?: { shape: Shape; depth: number; bank?: number; walled?: boolean }[]
  /** Raised ground; `height` is in pixels. Its sides rise within `edge` cells; figures can walk up its round ramps. */
  heights?: {
    shape: Shape
    height: number
    edge?: number
    ramps?: [x: number, y: number, radius: number][]
  }[]
  things: Thing[]
  /** Parts of the map with a name and a rule of their own. Later ones lie over earlier ones. */
  areas: Area[]
  /** Ground that is visible, but closed to players. */
  closed?: Shape
  /** Ground without grass and flowers, besides paths, paving and water. */
  bare?: Shape
}

/** How a thing stands. */
export type Pose = Partial<Pick<Thing, 'turn' | 'size' | 'variant'>>

/**
 * Places a thing: `put('lamp', 12, 30, { stone: true }, { size: 1.2 })`. The place is in cells, but all lengths among the
 * options are in pixels.
 */
export function put<K extends Kind>(
  kind: K,
  x: number,
  y: number,
  options: Options<K>,
  pose: Pose = {},
): Thing {
  return { kind, x, y, turn: 0, size: 1, variant: 0, options: options as object, ...pose }
}

/** The ground that things take for `around` although they don't block the way, such as grass, in pixels. */
const SMALL_FOOT = { x: 0, y: 0, halfWidth: 30, halfDepth: 20 }
/** Cells that `around` adds in the south of a house, before its door. */
const DOORSTEP = 1.8

/**
 * The ground that things stand on, with a margin around them in cells, and some room before the doors of houses. Other
 * things are kept away from it.
 */
export function around(things: readonly Thing[], margin: number): Shape {
  const boxes = things.flatMap(thing => {
    // their signs don't matter: the pillars of a gate lie symmetrically, and gates are only turned by right angles
    const cos = Math.abs(Math.cos((thing.turn * Math.PI) / 180))
    const sin = Math.abs(Math.sin((thing.turn * Math.PI) / 180))
    const feet = footprints(thing)
    const scale = thing.size / CELL
    return (feet.length ? feet : [SMALL_FOOT]).map(foot => ({
      x: thing.x + foot.x * scale * cos,
      y: thing.y + foot.x * scale * sin,
      halfWidth: (foot.halfWidth * cos + foot.halfDepth * sin) * scale,
      halfDepth: (foot.halfDepth * cos + foot.halfWidth * sin) * scale,
      door: thing.kind === 'house' ? DOORSTEP : 0,
    }))
  })
  return (x, y) => {
    let nearest = Number.POSITIVE_INFINITY
    for (const box of boxes) {
      const dx = Math.abs(x - box.x) - box.halfWidth
      const dy = Math.abs(y - box.y - box.door / 2) - box.halfDepth - box.door / 2
      nearest = Math.min(nearest, Math.max(dx, dy))
    }
    return nearest - margin
  }
}

/** Makes a thing at a place; `random` gives numbers from 0 to 1 for its choices. */
export type Make = (x: number, y: number, random: () => number) => Thing

interface Scattering {
  /** Another seed gives other places. */
  seed: number
  shape: Shape
  /** Cells that lie between two things at least. */
  gap: number
  /** The part of the map in which places are tried. */
  bounds: readonly [left: number, top: number, right: number, bottom: number]
  /** Ground that is taken already: nothing is placed on it, nor closer to it than about a third of the gap. */
  taken: Shape
}

/** Things at random places of a shape. */
export function scatter({ seed, shape, gap, bounds, taken }: Scattering, make: Make): Thing[] {
  const next = random(seed)
  const things: Thing[] = []
  const [left, top, right, bottom] = bounds
  // the places found so far, by squares as wide as the gap: only those in neighbouring squares can be too close
  const squares = new Map<string, Point[]>()
  // three for each square, since many places are taken or too close to others
  const tries = Math.round((((right - left) * (bottom - top)) / (gap * gap)) * 3)
  for (let i = 0; i < tries; i++) {
    const x = left + next() * (right - left)
    const y = top + next() * (bottom - top)
    const isInShape = shape(x, y) <= 0
    const isFree = taken(x, y) >= gap * 0.3
    if (!isInShape || !isFree) continue
    const [column, row] = [Math.floor(x / gap), Math.floor(y / gap)]
    const neighbours = [-1, 0, 1].flatMap(dx =>
      [-1, 0, 1].flatMap(dy => squares.get(`${column + dx},${row + dy}`) ?? []),
    )
    if (neighbours.some(([otherX, otherY]) => Math.hypot(otherX - x, otherY - y) < gap)) continue
    const key = `${column},${row}`
    squares.set(key, [...(squares.get(key) ?? []), [x, y]])
    things.push(make(x, y, next))
  }
  return things
}
