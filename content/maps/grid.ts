// Finds out what each cell of a map is: where figures can walk, and where something hides them.
import { ROAD_TYPE } from '../../src/world/figures/CritterConst'
import { bodyOf, footprints } from './bodies'
import { skies } from './moods'
import type { MapPlan, Thing } from './plan'
import { CELL, RISE, Terrain } from './Terrain'

/** Height of the middle of a figure, in pixels. */
const WAIST = 45
/** Width of the rails of a bridge, in cells. */
const RAIL = 0.35
/** A part of a thing that is no deeper than this hides nobody, in cells. */
const SLIVER = 0.2

/**
 * The cells as the map file keeps them: the area in the upper byte, then the kind of ground, and in the lowest bit 1
 * where figures are hidden.
 */
export function gridOf(plan: MapPlan): Uint16Array {
  const { cols, rows } = plan
  const terrain = new Terrain(plan)
  /** The kind of ground of each cell, a `ROAD_TYPE`. */
  const ground = new Uint8Array(cols * rows)
  const hidden = new Uint8Array(cols * rows)
  /** Ground for fights beside the roads. The cells behind things are closed there, so that nobody fights unseen. */
  const arena = new Uint8Array(cols * rows)
  const heights = new Float32Array(cols * rows)
  for (let y = 0; y < rows; y++)
    for (let x = 0; x < cols; x++) {
      // cells are parts of the picture, in which high ground appears further north than it lies: so what is on the
      // ground (roads, water) is looked up at `seen.y`, and what belongs to the picture (areas) at `y`
      const seen = terrain.visibleGround(x + 0.5, y + 0.5)
      heights[y * cols + x] = seen.z
      const isSafe = areaAt(plan, x + 0.5, y + 0.5)?.fight === false
      arena[y * cols + x] = Number(!isSafe && !isRoad(plan, x + 0.5, seen.y))
      ground[y * cols + x] = groundOf(plan, terrain, seen, x + 0.5, y + 0.5)
    }
  closeEdges(heights, ground, cols)

  const forEachCell: ForEachCell = (left, right, top, bottom, work) => {
    for (let y = Math.max(0, Math.floor(top)); y < Math.min(rows, bottom); y++)
      for (let x = Math.max(0, Math.floor(left)); x < Math.min(cols, right); x++)
        work(y * cols + x, x + 0.5, y + 0.5)
  }
  for (const thing of plan.things) {
    const z = terrain.height(thing.x, thing.y)
    // where it stands in the picture, in which high ground appears further north
    const middle = thing.y - (z * RISE) / CELL
    const [cos, sin] = [Math.cos((thing.turn * Math.PI) / 180), Math.sin((thing.turn * Math.PI) / 180)]
    const scale = thing.size / CELL
    for (const foot of footprints(thing)) {
      const reach = (Math.hypot(foot.halfWidth, foot.halfDepth) + Math.abs(foot.x)) * scale
      forEachCell(thing.x - reach, thing.x + reach, middle - reach, middle + reach, (cell, x, y) => {
        const [dx, dy] = [x - thing.x, y - middle]
        const across = (dx * cos + dy * sin) / scale - foot.x
        const along = (dy * cos - dx * sin) / scale - foot.y
        // a cell is blocked if its middle is; cliffs and closed ground, which have higher numbers, stay what they are
        if (Math.abs(across) < foot.halfWidth && Math.abs(along) < foot.halfDepth)
          ground[cell] = Math.max(ground[cell] ?? 0, ROAD_TYPE.WALL)
      })
    }
    // gates and the like, which players walk through, so that the ground below them stays open
    const isPassable = bodyOf(thing).solid.length === 0
    findHiddenCells({ thing, scale, cos, sin, middle }, forEachCell, cell => {
      hidden[cell] = 1
      if (arena[cell] && !isPassable) ground[cell] = Math.max(ground[cell] ?? 0, ROAD_TYPE.WALL)
    })
  }
  openBridges(plan.things, ground, forEachCell)
  closeIslands(ground, cols)

  return Uint16Array.from(ground, (kind, cell) => {
    // opening an area opens all of its cells, so solid ones belong to no area
    const isFree = kind < ROAD_TYPE.HINDER
    const area = (isFree && areaAt(plan, (cell % cols) + 0.5, Math.floor(cell / cols) + 0.5)?.id) || 0
    return (area << 8) | (kind << 1) | (hidden[cell] ?? 0)
  })
}

/** Calls `work` for each cell of a rectangle, with the place of the cell's middle. */
type ForEachCell = (
  left: number,
  right: number,
  top: number,
  bottom: number,
  work: (cell: number, x: number, y: number) => void,
) => void

interface Placed {
  thing: Thing
  /** Cells for each pixel of the thing's measures. */
  scale: number
  /** Cosine and sine of the thing's turn. */
  cos: number
  sin: number
  /** Where the middle of the thing's ground is in the picture, in cells from the top. */
  middle: number
}

/** Calls `found` for the cells where a thing hides the middle of a figure. */
function findHiddenCells(
  { thing, scale, cos, sin, middle }: Placed,
  forEachCell: ForEachCell,
  found: (cell: number) => void,
): void {
  for (const [halfWidth, halfDepth, low, high] of bodyOf(thing).hides) {
    const across = (Math.abs(cos) * halfWidth + Math.abs(sin) * halfDepth) * scale
    const deep = (Math.abs(cos) * halfDepth + Math.abs(sin) * halfWidth) * scale
    /** Cells behind the thing that a part at this height covers in the picture. */
    const covered = (z: number) => (Math.max(0, z * thing.size - WAIST) * RISE) / CELL
    const top = middle - deep - covered(high)
    forEachCell(thing.x - across, thing.x + across, top, middle + deep, (cell, x, y) => {
      // The line of sight from the figure to the viewer rises towards the south. It runs through the box between these
      // two distances from the figure, in cells: over the box's ground, and no lower or higher than the box.
      const from = Math.max(0, middle - deep - y, covered(low))
      const to = Math.min(middle + deep - y, covered(high))
      const isHidden = to - from > SLIVER
      if (Math.abs(x - thing.x) < across && isHidden) found(cell)
    })
  }
}

/** Makes bridges passable, but not their rails. */
function openBridges(things: readonly Thing[], ground: Uint8Array, forEachCell: ForEachCell): void {
  for (const thing of things) {
    if (thing.kind !== 'bridge') continue
    const { length, width } = thing.options as { length: number; width: number }
    /** Whether it leads from north to south. */
    const isUpright = Math.abs(Math.sin((thing.turn * Math.PI) / 180)) > 0.7
    const halfWidth = ((isUpright ? width : length) * thing.size) / CELL / 2
    const halfHeight = ((isUpright ? length : width) * thing.size) / CELL / 2
    const { x: middleX, y: middleY } = thing
    const [left, right] = [middleX - halfWidth, middleX + halfWidth]
    forEachCell(left, right, middleY - halfHeight, middleY + halfHeight, (cell, x, y) => {
      const [dx, dy] = [Math.abs(x - middleX), Math.abs(y - middleY)]
      if (dx > halfWidth || dy > halfHeight) return
      const isRail = (isUpright ? halfWidth - dx : halfHeight - dy) < RAIL
      ground[cell] = isRail ? ROAD_TYPE.WALL : ROAD_TYPE.ROAD
    })
  }
}

/** The four neighbours of a cell. Above the first row and below the last one, their numbers lie outside of the map. */
function neighboursOf(cell: number, cols: number): number[] {
  const x = cell % cols
  return [cell - cols, cell + cols, ...(x ? [cell - 1] : []), ...(x < cols - 1 ? [cell + 1] : [])]
}

/** Nobody steps down to a neighbouring cell that is more than this many pixels lower. */
const DROP = 40

/**
 * Closes the cells at the top of a cliff. One that falls away from the viewer, to the north, isn't visible itself, so
 * it has no cells of its own that would stop anybody.
 */
function closeEdges(heights: Float32Array, ground: Uint8Array, cols: number): void {
  for (const [cell, z] of heights.entries()) {
    if (neighboursOf(cell, cols).some(other => z - (heights[other] ?? z) > DROP))
      ground[cell] = ROAD_TYPE.CLIFF
  }
}

/** Closes all ground that isn't connected to the largest stretch, so that nobody is ever put where he can't leave. */
function closeIslands(ground: Uint8Array, cols: number): void {
  const isOpen = (cell: number) => (ground[cell] ?? ROAD_TYPE.WALL) < ROAD_TYPE.HINDER
  /** The number of the stretch that each cell belongs to, from 1. */
  const stretch = new Uint32Array(ground.length)
  const sizes = [0]
  for (const start of ground.keys()) {
    if (stretch[start] || !isOpen(start)) continue
    const id = sizes.length
    const cells = [start]
    stretch[start] = id
    for (const cell of cells)
      for (const next of neighboursOf(cell, cols)) {
        if (stretch[next] || !isOpen(next)) continue
        stretch[next] = id
        cells.push(next)
      }
    sizes.push(cells.length)
  }
  const largest = sizes.indexOf(Math.max(...sizes))
  for (const [cell, id] of stretch.entries()) if (id && id !== largest) ground[cell] = ROAD_TYPE.CANNOTJUMP
}

const areaAt = ({ areas }: MapPlan, x: number, y: number) => areas.findLast(({ shape }) => shape(x, y) <= 0)

const isRoad = ({ paving = [], path }: MapPlan, x: number, y: number): boolean =>
  paving.some(({ shape }) => shape(x, y) <= 0) || (path !== undefined && path(x, y) <= 0)

/** The kind of ground at a place, before anything stands on it. Figures walk alike on all kinds that are open. */
function groundOf(
  plan: MapPlan,
  terrain: Terrain,
  seen: ReturnType<Terrain['visibleGround']>,
  x: number,
  y: number,
): ROAD_TYPE {
  // the highest of the kinds that nobody can walk on: only a bridge opens such ground again
  if (plan.closed && plan.closed(x, y) <= 0) return ROAD_TYPE.CANNOTJUMP
  // steep ground is closed, and in a cave all rock, even where it is flat on top
  const isCliff = skies[plan.mood] === 'cave' ? seen.z > 20 : seen.steep > 1.1
  if (isCliff) return ROAD_TYPE.CLIFF
  /** Cells to the nearest water, negative in it. */
  const shore = terrain.water(x, seen.y)
  // islands over the clouds are closed right at their edge
  if (skies[plan.mood] === 'sky' && shore < 0.5) return ROAD_TYPE.CANNOTJUMP
  if (shore < -0.1) return ROAD_TYPE.HINDER
  if (isRoad(plan, x, seen.y)) return ROAD_TYPE.ROAD
  const isBeach = shore < 0.6
  if (isBeach || (plan.sand && plan.sand(x, seen.y) <= 0)) return ROAD_TYPE.SANDY
  return plan.mood === 'day' || plan.mood === 'forest' ? ROAD_TYPE.MEADOW : ROAD_TYPE.ROAD
}
