// Makes the plan of a hunting ground from a short description: clearings, the ways between them, and the wilderness
// that closes everything else.
import { type Mood, skies } from './moods'
import { around, type Make, type MapPlan, type Paving, type Pose, scatter, type Thing } from './plan'
import { difference, inset, nowhere, outside, oval, rect, type Shape, union, way } from './shapes'

/** An oval by its middle, half its width and half its height, in cells. Without a height it is a little flat. */
type Clearing = readonly [x: number, y: number, halfWidth: number, halfHeight?: number]

interface Land {
  id: string
  name: string
  cols: number
  rows: number
  mood: Mood
  /** Open ground, as ovals: the middle, half the width and half the height of each. */
  clearings: readonly Clearing[]
  /** Open ground of other shapes. */
  halls?: Shape
  /** Ways from clearing to clearing, each through the points x, y, x, y, ... */
  ways: readonly (readonly number[])[]
  /** Width of the ways, in cells; 5 if it isn't given. */
  wayWidth?: number
  /** The safe part of the map, with the name that players see there. */
  camp: { name: string; shape: Shape }
  /**
   * Ground that the contests on this picture close, such as until they begin. On the hunting ground it is always open.
   */
  gates?: Shape
  /** Rivers, lakes and chasms; `depth` is in pixels. See `MapPlan`. */
  waters?: MapPlan['waters']
  /** Hills inside the map; `height` is in pixels. The ones along its border are added. */
  heights?: MapPlan['heights']
  /** Stone and wooden floors. Later ones lie over earlier ones. */
  paving?: { style: Paving; shape: Shape }[]
  /** Meadows that are golden and covered with leaves. */
  autumn?: Shape
  sand?: Shape
  /** Things with places of their own. */
  things: readonly Thing[]
  /** Ground without any growth or scattered things, such as under bridges. */
  bare?: Shape
  /**
   * Trees and rocks that close the land between the clearings, `gap` cells apart. Where a tall one would hide open
   * ground behind it, a low one stands instead.
   */
  wilds: { gap: number; tall: Make; low: Make }
  /** Small things that lie on open ground, `gap` cells apart. */
  litter: { gap: number; make: Make }
  /** Open ground without such small things. */
  swept?: Shape
  /**
   * Height of the hills along the border, in pixels; in a cave, of all the rock. 150 if it isn't given, 0 for land that
   * ends at the sea or the clouds.
   */
  borderHeight?: number
}

/** A random pose: one of four variants, of a size from `smallest` up to `smallest + range`. */
export const randomPose = (random: () => number, smallest = 0.85, range = 0.35): Pose => ({
  variant: Math.floor(random() * 4),
  size: smallest + random() * range,
})

/** Makes the plan of a hunting ground. */
export function land(options: Land): MapPlan {
  const { cols, rows, mood, wayWidth = 5, waters = [], heights = [] } = options
  const { halls = nowhere, bare = nowhere, swept = nowhere } = options
  const all: Shape = rect(0, 0, cols, rows)
  // the trodden middle of the ways
  const path = union(...options.ways.map(points => way(points, wayWidth * 0.62)))
  const open = union(
    halls,
    ...options.clearings.map(([x, y, halfWidth, halfHeight = halfWidth * 0.8]) =>
      oval(x, y, halfWidth, halfHeight),
    ),
    ...options.ways.map(points => way(points, wayWidth)),
  )
  const water = union(...waters.map(({ shape }) => shape))
  const inCave = skies[mood] === 'cave'
  // the hills along the border begin 3.5 cells from the edge of the map
  const inside = rect(3.5, 3.5, cols - 7, rows - 7, 6)
  const border = difference(rect(-24, -24, cols + 48, rows + 48), inCave ? open : union(inside, open))
  // things beyond the edges are visible, too, and tall ones in the south even from further away
  const bounds = [-9, -9, cols + 9, rows + 13] as const
  /** The sides of the hills inside the map, on which nothing stands. */
  const slopes: Shape = (x, y) => Math.min(99, ...heights.map(({ shape }) => Math.abs(shape(x, y)) - 1.2))

  const built = union(around(options.things, 0.7), bare)
  /** Whether a tall thing would hide open ground: in the picture it covers the cells to the north of it. */
  const hidesOpenGround = (x: number, y: number) => [1.5, 3, 4.5].some(north => open(x, y - north) < -0.3)
  const wilds = scatter(
    {
      seed: 3,
      // the rock closes a cave by itself, so its stalagmites stand only along the walls, up to 1.6 cells from them
      shape: inCave ? (x, y) => Math.abs(open(x, y) + 0.9) - 0.7 : inset(outside(open), 0.6),
      gap: options.wilds.gap,
      bounds,
      // only in a cave do they stand on open ground, where they could block a way
      taken: inCave ? union(built, water, path) : union(built, water, slopes),
    },
    (x, y, random) => {
      const make = hidesOpenGround(x, y) ? options.wilds.low : options.wilds.tall
      return make(x, y, random)
    },
  )
  const taken = union(path, built, water, slopes, around(wilds, 0.6), outside(all), swept)
  const { gap, make } = options.litter
  const litter = scatter({ seed: 5, shape: inset(open, 0.8), gap, bounds, taken }, make)

  return {
    id: options.id,
    res: options.id.slice(1),
    name: options.name,
    cols,
    rows,
    mood,
    path,
    ...(options.sand && { sand: options.sand }),
    ...(options.autumn && { autumn: options.autumn }),
    ...(options.paving && { paving: options.paving }),
    ...(options.bare && { bare: options.bare }),
    ...(options.waters && { waters: options.waters }),
    heights: [{ shape: border, height: options.borderHeight ?? 150, edge: 0.9 }, ...heights],
    things: [...options.things, ...wilds, ...litter],
    // `Area` says which numbers the client knows
    areas: [
      { id: 3, name: options.name, fight: true, shape: all },
      { id: 2, name: options.camp.name, fight: false, shape: options.camp.shape },
      ...(options.gates ? [{ id: 1, name: options.name, fight: true, shape: options.gates }] : []),
    ],
  }
}
