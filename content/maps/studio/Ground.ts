// The ground of a map as the painter needs it: a mesh, and textures that say where paths, water and paving are.
import { type MapPlan, pavings } from '../plan'
import { hills } from '../random'
import { CELL, Terrain } from '../Terrain'

/** Cells that are drawn beyond the edges of the map, since things there may be visible or cast shadows into it. */
const MARGIN = 16
/** Ground pixels between two measured heights. */
const STEP = 10
/** Ground pixels between two measured distances to a path, water, sand or autumn meadow. */
const TEXEL = 8
/** The same for paving, which has sharper edges. */
const FINE = 4

/** A texture of distances, in pixels: how far each place is from the nearest path, water and so on. */
interface Field {
  /** Size in texels, and ground pixels for each of them. */
  width: number
  height: number
  texel: number
  values: Float32Array
}

/** The measured ground of a map. */
export class Ground {
  // the measured part, in ground pixels
  readonly left = -MARGIN * CELL
  readonly top = -MARGIN * CELL
  readonly width: number
  readonly height: number
  readonly terrain: Terrain
  readonly plan: MapPlan

  /** Number of heights in a row and in a column. */
  readonly columns: number
  readonly rows: number
  readonly #heights: Float32Array

  /** Four distances for each place: to the path, the water, the sand and the autumn meadows; negative inside. */
  readonly natural: Field
  /** Distance to the border of the paving, negative on it. */
  readonly laid: Field
  /** The style of the nearest paving, for the same places as `laid`. */
  readonly paving: Uint8Array

  constructor(plan: MapPlan) {
    this.plan = plan
    this.terrain = new Terrain(plan)
    this.width = (plan.cols + 2 * MARGIN) * CELL
    // a little more in the south, where high ground reaches up into the picture
    this.height = (plan.rows + 2 * MARGIN + 4) * CELL
    this.columns = this.width / STEP + 1
    this.rows = this.height / STEP + 1
    this.#heights = new Float32Array(this.columns * this.rows)
    for (let j = 0; j < this.rows; j++)
      for (let i = 0; i < this.columns; i++) {
        const [x, y] = [(this.left + i * STEP) / CELL, (this.top + j * STEP) / CELL]
        this.#heights[j * this.columns + i] = this.terrain.height(x, y)
      }
    /** A distance in pixels, up to 1000. Without a value, as on a map that has no path, it is far. */
    const toPixels = (cells = 99) => Math.max(-1000, Math.min(1000, cells * CELL))
    const { path, sand, autumn } = plan
    this.natural = this.#measure(TEXEL, 4, (x, y, index, values) => {
      values[index] = toPixels(path?.(x, y))
      // the outermost pixels of a river are its bank, above the water
      values[index + 1] = toPixels(this.terrain.water(x, y)) + 8
      values[index + 2] = toPixels(sand?.(x, y))
      values[index + 3] = toPixels(autumn?.(x, y))
    })
    this.paving = new Uint8Array(Math.ceil(this.width / FINE) * Math.ceil(this.height / FINE))
    const floors = (plan.paving ?? []).map(({ style, shape }) => ({ style: pavings.indexOf(style), shape }))
    this.laid = this.#measure(FINE, 1, (x, y, index, values) => {
      // cells to the border of the paving, negative on it; far away at first
      let edge = 99
      let style = 0
      for (const floor of floors) {
        const distance = floor.shape(x, y)
        if (distance <= 0) {
          // it covers earlier paving, so only its own border counts
          edge = distance
          style = floor.style
        } else if (edge <= 0) {
          // this paving ends where later paving begins
          edge = Math.max(edge, -distance)
        } else if (distance < edge) {
          // the place is on no paving so far, and this is the nearest
          edge = distance
          style = floor.style
        }
      }
      values[index] = toPixels(edge)
      this.paving[index] = style
    })
  }

  /** Measures distances at all places of a texture; `fill` writes as many numbers for each place as it has `channels`. */
  #measure(
    texel: number,
    channels: number,
    fill: (x: number, y: number, index: number, values: Float32Array) => void,
  ): Field {
    const [width, height] = [Math.ceil(this.width / texel), Math.ceil(this.height / texel)]
    const values = new Float32Array(width * height * channels)
    for (let j = 0; j < height; j++)
      for (let i = 0; i < width; i++) {
        const [x, y] = [(this.left + (i + 0.5) * texel) / CELL, (this.top + (j + 0.5) * texel) / CELL]
        fill(x, y, (j * width + i) * channels, values)
      }
    return { width, height, texel, values }
  }

  /** The numbers of a texture at a place. */
  #read({ width, height, texel, values }: Field, channels: number, x: number, y: number): Float32Array {
    const i = Math.min(width - 1, Math.max(0, Math.floor((x - this.left) / texel)))
    const j = Math.min(height - 1, Math.max(0, Math.floor((y - this.top) / texel)))
    return values.subarray((j * width + i) * channels, (j * width + i + 1) * channels)
  }

  /**
   * What the ground is like at a place: its height and slope, and its distances to paths, paving, water and so on, which
   * are negative inside of them. Places, heights and distances are in pixels.
   */
  at(x: number, y: number) {
    const i = Math.min(this.columns - 2, Math.max(0, Math.floor((x - this.left) / STEP)))
    const j = Math.min(this.rows - 2, Math.max(0, Math.floor((y - this.top) / STEP)))
    const z = this.#z(i, j)
    const [path = 0, water = 0, sand = 0, autumn = 0] = this.#read(this.natural, 4, x, y)
    const [paving = 0] = this.#read(this.laid, 1, x, y)
    const steep = Math.hypot(this.#z(i + 1, j) - z, this.#z(i, j + 1) - z) / STEP
    return { z, steep, path, paving, water, sand, autumn }
  }

  /** The measured height in a column and a row; beyond the edges it stays the same. */
  #z(i: number, j: number): number {
    return this.#heights[
      Math.min(this.rows - 1, Math.max(0, j)) * this.columns + Math.min(this.columns - 1, Math.max(0, i))
    ] as number
  }

  /** Point and normal of every height (six numbers), and the triangles between them, row by row. */
  mesh(): { corners: Float32Array; triangles: Uint32Array } {
    const corners = new Float32Array(this.columns * this.rows * 6)
    for (let j = 0; j < this.rows; j++)
      for (let i = 0; i < this.columns; i++) {
        const dx = (this.#z(i - 1, j) - this.#z(i + 1, j)) / (2 * STEP)
        const dy = (this.#z(i, j - 1) - this.#z(i, j + 1)) / (2 * STEP)
        const l = Math.hypot(dx, dy, 1)
        const [x, y, z] = [this.left + i * STEP, this.top + j * STEP, this.#z(i, j)]
        // ledges of rock stand out from steep sides, but not next to paving
        const [laid = 0] = this.#read(this.laid, 1, x, y)
        const rough = laid < 60 ? 0 : Math.min(1, Math.max(0, Math.hypot(dx, dy) - 1.2) / 2)
        const out = rough * (hills((x + y) / 50, z / 44) - 0.4) * 24
        corners.set(
          [x + (dx / l) * out, y + (dy / l) * out, z, dx / l, dy / l, 1 / l],
          (j * this.columns + i) * 6,
        )
      }
    // two triangles with three corners for each square
    const triangles = new Uint32Array((this.columns - 1) * (this.rows - 1) * 6)
    let offset = 0
    for (let j = 0; j < this.rows - 1; j++)
      for (let i = 0; i < this.columns - 1; i++) {
        const a = j * this.columns + i
        const [b, c, d] = [a + 1, a + this.columns, a + this.columns + 1]
        // each square is cut along the diagonal with the smaller difference in height, or ridges would look jagged
        const fromAToD = Math.abs(this.#z(i, j) - this.#z(i + 1, j + 1))
        const fromBToC = Math.abs(this.#z(i + 1, j) - this.#z(i, j + 1))
        triangles.set(fromAToD < fromBToC ? [a, b, d, a, d, c] : [a, b, c, b, d, c], offset)
        offset += 6
      }
    return { corners, triangles }
  }

  /** The part of the list of triangles that covers the ground between two rows. */
  strip(top: number, bottom: number): { from: number; count: number } {
    const row = (y: number) => Math.min(this.rows - 1, Math.max(0, Math.floor((y - this.top) / STEP)))
    // two triangles with three corners for each square
    const perRow = (this.columns - 1) * 6
    return { from: row(top) * perRow, count: Math.max(0, row(bottom + STEP) - row(top)) * perRow }
  }
}
