import { type MapPlan, pavings } from '../plan'
import { hills } from '../random'
import { CELL, Terrain } from '../Terrain'

/** Cells that are drawn beyond the map's edge, for what reaches or throws its shadow in. */
const MARGIN = 16
/** Ground pixels between two heights, and between two measured distances. */
const STEP = 10
const TEXEL = 8

/** A map's ground, measured: its heights, and how far each place is from paths, paving and water. */
export class Ground {
  readonly left = -MARGIN * CELL
  readonly top = -MARGIN * CELL
  readonly width: number
  readonly height: number
  readonly terrain: Terrain
  readonly plan: MapPlan

  readonly nx: number
  readonly ny: number
  readonly #heights: Float32Array

  readonly tx: number
  readonly ty: number
  /** Four distances each: to the path, the paving's border, the water, the sand; negative inside. */
  readonly edges: Float32Array
  readonly paving: Uint8Array

  constructor(plan: MapPlan) {
    this.plan = plan
    this.terrain = new Terrain(plan)
    this.width = (plan.cols + 2 * MARGIN) * CELL
    this.height = (plan.rows + 2 * MARGIN + 4) * CELL
    this.nx = this.width / STEP + 1
    this.ny = this.height / STEP + 1
    this.#heights = new Float32Array(this.nx * this.ny)
    for (let j = 0; j < this.ny; j++)
      for (let i = 0; i < this.nx; i++) {
        const [x, y] = [(this.left + i * STEP) / CELL, (this.top + j * STEP) / CELL]
        this.#heights[j * this.nx + i] = this.terrain.height(x, y)
      }
    this.tx = Math.ceil(this.width / TEXEL)
    this.ty = Math.ceil(this.height / TEXEL)
    this.edges = new Float32Array(this.tx * this.ty * 4)
    this.paving = new Uint8Array(this.tx * this.ty)
    this.#measure()
  }

  #measure(): void {
    const { path, sand, paving = [] } = this.plan
    const shown = paving.map(p => ({ style: pavings.indexOf(p.style), shape: p.shape }))
    for (let j = 0; j < this.ty; j++)
      for (let i = 0; i < this.tx; i++) {
        const x = (this.left + (i + 0.5) * TEXEL) / CELL
        const y = (this.top + (j + 0.5) * TEXEL) / CELL
        let edge = 99
        let style = 0
        for (const p of shown) {
          const d = p.shape(x, y)
          if (d <= 0) {
            // it covers what lay there; its border is the nearest
            edge = d
            style = p.style
          } else if (edge <= 0) edge = Math.max(edge, -d)
          else if (d < edge) {
            edge = d
            style = p.style
          }
        }
        const cell = j * this.tx + i
        const far = (d: number) => Math.max(-1000, Math.min(1000, d * CELL))
        this.edges.set(
          [far(path?.(x, y) ?? 99), far(edge), far(this.terrain.water(x, y)) + 8, far(sand?.(x, y) ?? 99)],
          cell * 4,
        )
        this.paving[cell] = style
      }
  }

  at(
    x: number,
    y: number,
  ): { z: number; steep: number; path: number; paving: number; water: number; sand: number } {
    const i = Math.min(this.nx - 2, Math.max(0, Math.floor((x - this.left) / STEP)))
    const j = Math.min(this.ny - 2, Math.max(0, Math.floor((y - this.top) / STEP)))
    const z = this.#z(i, j)
    const e =
      (Math.min(this.ty - 1, Math.max(0, Math.floor((y - this.top) / TEXEL))) * this.tx +
        Math.min(this.tx - 1, Math.max(0, Math.floor((x - this.left) / TEXEL)))) *
      4
    const [path = 0, paving = 0, water = 0, sand = 0] = this.edges.subarray(e, e + 4)
    return {
      z,
      steep: Math.hypot(this.#z(i + 1, j) - z, this.#z(i, j + 1) - z) / STEP,
      path,
      paving,
      water,
      sand,
    }
  }

  #z(i: number, j: number): number {
    return this.#heights[
      Math.min(this.ny - 1, Math.max(0, j)) * this.nx + Math.min(this.nx - 1, Math.max(0, i))
    ] as number
  }

  /** Point and normal of every height, and the triangles between them, row by row. */
  mesh(): { corners: Float32Array; triangles: Uint32Array } {
    const corners = new Float32Array(this.nx * this.ny * 6)
    for (let j = 0; j < this.ny; j++)
      for (let i = 0; i < this.nx; i++) {
        const dx = (this.#z(i - 1, j) - this.#z(i + 1, j)) / (2 * STEP)
        const dy = (this.#z(i, j - 1) - this.#z(i, j + 1)) / (2 * STEP)
        const l = Math.hypot(dx, dy, 1)
        const [x, y, z] = [this.left + i * STEP, this.top + j * STEP, this.#z(i, j)]
        // ledges of rock stand out from steep sides
        const out = Math.min(1, Math.hypot(dx, dy) * 0.5) * (hills(x / 46, z / 13 + y / 60) - 0.4) * 26
        corners.set([x + (dx / l) * out, y + (dy / l) * out, z, dx / l, dy / l, 1 / l], (j * this.nx + i) * 6)
      }
    const triangles = new Uint32Array((this.nx - 1) * (this.ny - 1) * 6)
    let at = 0
    for (let j = 0; j < this.ny - 1; j++)
      for (let i = 0; i < this.nx - 1; i++) {
        const a = j * this.nx + i
        triangles.set([a, a + 1, a + this.nx, a + 1, a + this.nx + 1, a + this.nx], at)
        at += 6
      }
    return { corners, triangles }
  }

  /** Where in the list of triangles the rows of a strip of ground lie. */
  strip(top: number, bottom: number): { from: number; count: number } {
    const row = (y: number) => Math.min(this.ny - 1, Math.max(0, Math.floor((y - this.top) / STEP)))
    const perRow = (this.nx - 1) * 6
    return { from: row(top) * perRow, count: Math.max(0, row(bottom + STEP) - row(top)) * perRow }
  }
}
