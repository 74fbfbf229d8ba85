import { ConfigAPI } from '../../core/ConfigAPI'
import { Component } from '../../engine/Component'
import { createCanvas } from '../../engine/createCanvas'
import type { Sheet } from '../../engine/Skin'

export type Cells = readonly (readonly [dx: number, dy: number])[]

/** The colours of marked ground. */
export interface MarkLook {
  fill: string
  /** The light around the edge. */
  glow: string
  /** The line along the edge; without it the area fades out softly. */
  rim?: string
}

/** Pixels for the light outside of the cells. */
const EDGE = 24
/** The number of drawn shapes that are kept for the next time. */
const KEPT = 12
const sheets = new Map<string, Sheet>()

/** A side of a cell: the corner where it begins, and the direction to the next corner. */
type Side = readonly [x: number, y: number, wayX: number, wayY: number]
/** The sides of a cell, clockwise: the direction, the corner where the side begins, and the cell on its other side. */
const SIDES = [
  { way: [1, 0], corner: [0, 0], neighbour: [0, -1] },
  { way: [0, 1], corner: [1, 0], neighbour: [1, 0] },
  { way: [-1, 0], corner: [1, 1], neighbour: [0, 1] },
  { way: [0, -1], corner: [0, 1], neighbour: [-1, 0] },
] as const

/**
 * The outlines of an area: closed rounds of the sides between its cells and the ground around them. Cells that only
 * touch at a corner are connected there.
 */
export function outlines(cells: Cells): Side[][] {
  const has = new Set(cells.map(([x, y]) => `${x},${y}`))
  const sides = new Map<string, Side>()
  for (const [x, y] of cells)
    for (const { way, corner, neighbour } of SIDES) {
      // a side between two cells of the area is no border
      if (has.has(`${x + neighbour[0]},${y + neighbour[1]}`)) continue
      const begin = [x + corner[0], y + corner[1]] as const
      sides.set(`${begin} ${way}`, [...begin, ...way])
    }
  /** The side that begins where another one ends: to the left if there is one, then straight on, then to the right. */
  const nextOf = ([x, y, wayX, wayY]: Side): Side | undefined => {
    const ways = [`${wayY},${-wayX}`, `${wayX},${wayY}`, `${-wayY},${wayX}`]
    return ways.map(way => sides.get(`${x + wayX},${y + wayY} ${way}`)).find(Boolean)
  }
  const rounds: Side[][] = []
  const seen = new Set<Side>()
  for (const first of sides.values()) {
    const round: Side[] = []
    for (let side: Side | undefined = first; side && !seen.has(side); side = nextOf(side)) {
      seen.add(side)
      round.push(side)
    }
    if (round.length) rounds.push(round)
  }
  return rounds
}

/** The outline of the cells as a path, with round corners; staircases become slopes. */
function pathOf(cells: Cells): Path2D {
  const { CELL_WIDTH: w, CELL_HEIGHT: h } = ConfigAPI
  const path = new Path2D()
  for (const sides of outlines(cells)) {
    const sideAt = (i: number) => sides[(i + sides.length) % sides.length] as Side
    /** The turn at the beginning of a side (a cross product): 1 to the right, -1 to the left, 0 for none. */
    const turn = (i: number) => sideAt(i - 1)[2] * sideAt(i)[3] - sideAt(i - 1)[3] * sideAt(i)[2]
    for (let i = 0; i <= sides.length; i++) {
      const [x, y, wayX, wayY] = sideAt(i)
      const [middleX, middleY] = [(x + wayX / 2 - 0.5) * w, (y + wayY / 2 - 0.5) * h]
      // whether the corner belongs to a staircase: then the next or the last one turns the other way
      const isStep = turn(i) && (turn(i - 1) === -turn(i) || turn(i + 1) === -turn(i))
      if (!i) path.moveTo(middleX, middleY)
      else if (!turn(i) || isStep) path.lineTo(middleX, middleY)
      else path.quadraticCurveTo((x - 0.5) * w, (y - 0.5) * h, middleX, middleY)
    }
    path.closePath()
  }
  return path
}

function draw(key: string, cells: Cells, { fill, glow, rim }: MarkLook): Sheet {
  const { CELL_WIDTH: w, CELL_HEIGHT: h } = ConfigAPI
  // the picture reaches equally far to all sides, so that its middle is the cell 0, 0, where its node is
  const reachX = Math.max(...cells.map(([dx]) => Math.abs(dx)))
  const reachY = Math.max(...cells.map(([, dy]) => Math.abs(dy)))
  const width = (2 * reachX + 1) * w + 2 * EDGE
  const height = (2 * reachY + 1) * h + 2 * EDGE
  const [image, pen] = createCanvas(width, height)
  pen.translate(width / 2, height / 2)
  const path = pathOf(cells)
  /** Draws only the soft shadow of a shape. The shape itself is drawn outside of the picture. */
  const blurred = (size: number, color: string, paint: () => void) => {
    pen.save()
    Object.assign(pen, { shadowBlur: size, shadowColor: color, shadowOffsetX: 2 * width })
    pen.translate(-2 * width, 0)
    paint()
    pen.restore()
  }
  if (rim) {
    blurred(EDGE, glow, () => pen.fill(path, 'evenodd'))
    pen.save()
    pen.clip(path, 'evenodd')
    // inside of the area nothing of the first light is left
    pen.clearRect(-width, -height, 2 * width, 2 * height)
    pen.fillStyle = fill
    pen.fill(path, 'evenodd')
    // the light along the inside of the edge
    pen.lineWidth = 24
    blurred(56, glow, () => pen.stroke(path))
    pen.restore()
    pen.strokeStyle = rim
    pen.lineWidth = 2.5
    pen.stroke(path)
  } else
    blurred(2 * EDGE, fill, () => {
      // smaller, so that the light has faded before the edge of the picture
      pen.scale(0.7, 0.7)
      pen.fill(path, 'evenodd')
    })
  return { key, width, height, image }
}

/** A marked area of the ground, drawn as one soft shape. */
export class Marking extends Component {
  static override readonly className: string = 'Marking'

  #cells: Cells = []
  #look: MarkLook = { fill: '', glow: '' }

  mark(cells: Cells, look: MarkLook): void {
    this.#cells = cells
    this.#look = look
    this.redraw()
  }

  redraw(): void {
    if (!this.node.skin || !this.#cells.length) return
    const { fill, glow, rim } = this.#look
    const key = `mark ${fill} ${glow} ${rim} ${this.#cells.join(' ')}`
    const sheet = sheets.get(key) ?? draw(key, this.#cells, this.#look)
    // moves the sheet to the end, so that the first one is always the one that hasn't been used for longest
    sheets.delete(key)
    sheets.set(key, sheet)
    const [leastRecent] = sheets.keys()
    if (sheets.size > KEPT && leastRecent) sheets.delete(leastRecent)
    this.node.skin.showFrame(sheet)
  }
}
