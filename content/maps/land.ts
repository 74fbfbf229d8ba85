// A hunting ground from few words: clearings, the ways between them, and what stands where nobody walks.
import { type Mood, skies } from './moods'
import { around, type MapPlan, type Paving, type Pose, strew, type Thing } from './plan'
import { any, less, outside, oval, rect, type Shape, way } from './shapes'

type Clearing = readonly [x: number, y: number, width: number, height?: number]

type Make = (x: number, y: number, random: () => number) => Thing

interface Land {
  id: string
  name: string
  cols: number
  rows: number
  mood: Mood
  /** By their middles and half their sizes. */
  clearings: readonly Clearing[]
  /** Open ground of other shapes. */
  halls?: Shape
  /** x, y, x, y, ... from clearing to clearing. */
  ways: readonly (readonly number[])[]
  /** How wide the ways are. */
  wide?: number
  /** Where one neither fights nor is hunted. */
  camp: { name: string; shape: Shape }
  /** Where contests hold their sides back until they begin. */
  gates?: Shape
  waters?: MapPlan['waters']
  /** Raised ground inside; the border rises by itself. */
  heights?: MapPlan['heights']
  paving?: { style: Paving; shape: Shape }[]
  autumn?: Shape
  sand?: Shape
  /** What stands at places of its own. */
  things: readonly Thing[]
  /** Where nothing grows or lies, as under bridges. */
  bare?: Shape
  /** What closes the land between the clearings, and how far apart. Tall things hide what is open behind them. */
  wilds: { gap: number; tall: Make; low: Make }
  /** What lies about in the open. */
  litter: { gap: number; make: Make }
  /** Where nothing does. */
  swept?: Shape
  /** How high the border is, and in a cave all that is closed. */
  border?: number
}

/** A chance pose: of a few shapes, at least so large. */
export const pose = (random: () => number, least = 0.85, more = 0.35): Pose => ({
  variant: Math.floor(random() * 4),
  size: least + random() * more,
})

export function land(o: Land): MapPlan {
  const { cols, rows } = o
  const all: Shape = rect(0, 0, cols, rows)
  const road = any(...o.ways.map(points => way(points, (o.wide ?? 5) * 0.62)))
  const open = any(
    ...(o.halls ? [o.halls] : []),
    ...o.clearings.map(([x, y, width, height = width * 0.8]) => oval(x, y, width, height)),
    ...o.ways.map(points => way(points, o.wide ?? 5)),
  )
  const wet = any(() => 99, ...(o.waters ?? []).map(({ shape }) => shape))
  const inCave = skies[o.mood] === 'cave'
  const inside = rect(3.5, 3.5, cols - 7, rows - 7, 6)
  const border = less(rect(-24, -24, cols + 48, rows + 48), inCave ? open : any(inside, open))
  const whole = [-9, -9, cols + 9, rows + 13] as const
  const steep: Shape = (x, y) =>
    Math.min(99, ...(o.heights ?? []).map(({ shape }) => Math.abs(shape(x, y)) - 1.2))

  const standing = any(around(o.things, 0.7), o.bare ?? (() => 99))
  const hides = (x: number, y: number) => [1.5, 3, 4.5].some(up => open(x, y - up) < -0.3)
  const wilds = strew(
    3,
    // rock closes a cave by itself: there they stand along the walls
    inCave ? (x, y) => Math.abs(open(x, y) + 0.9) - 0.7 : (x, y) => 0.6 - open(x, y),
    o.wilds.gap,
    whole,
    inCave ? any(standing, wet, road) : any(standing, wet, steep),
    (x, y, random) => (hides(x, y) ? o.wilds.low(x, y, random) : o.wilds.tall(x, y, random)),
  )
  const taken = any(
    road,
    standing,
    wet,
    steep,
    around(wilds, 0.6),
    outside(all),
    ...(o.swept ? [o.swept] : []),
  )
  const litter = strew(5, (x, y) => open(x, y) + 0.8, o.litter.gap, whole, taken, o.litter.make)

  return {
    id: o.id,
    res: o.id.slice(1),
    name: o.name,
    cols,
    rows,
    mood: o.mood,
    path: road,
    ...(o.sand && { sand: o.sand }),
    ...(o.autumn && { autumn: o.autumn }),
    ...(o.paving && { paving: o.paving }),
    ...(o.bare && { bare: o.bare }),
    ...(o.waters && { waters: o.waters }),
    heights: [{ shape: border, height: o.border ?? 150, edge: 0.9 }, ...(o.heights ?? [])],
    things: [...o.things, ...wilds, ...litter],
    areas: [
      { id: 3, name: o.name, fight: true, shape: all },
      { id: 2, name: o.camp.name, fight: false, shape: o.camp.shape },
      ...(o.gates ? [{ id: 1, name: o.name, fight: true, shape: o.gates }] : []),
    ],
  }
}
