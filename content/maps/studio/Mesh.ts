// The solids that all things on the maps are built of.
import { random } from '../random'

/** A point, a direction or a colour: x, y, z, or red, green, blue. */
export type V3 = readonly [number, number, number]

/**
 * The patterns of surfaces, which can have any colour: 'GOLD' is all shining metal, 'BARK' also earth. The shaders know
 * each by its index.
 */
export const materials = [
  'PLAIN',
  'LEAF',
  'BLADE',
  'PETAL',
  'TILES',
  'WOOD',
  'PLANKS',
  'PLASTER',
  'BLOCKS',
  'STONE',
  'ROCK',
  'LATTICE',
  'DOOR',
  'CLOTH',
  'STRIPES',
  'GOLD',
  'GLOW',
  'CRYSTAL',
  'BARK',
  'STRAW',
] as const
type Material = (typeof materials)[number]

/** Numbers for each corner of a triangle: point (3), normal (3), place in the pattern (2), colour (3), material (1). */
export const CORNER = 12

/** The corners of a square, as two triangles. */
const SQUARE = [
  [0, 0],
  [1, 0],
  [1, 1],
  [0, 0],
  [1, 1],
  [0, 1],
] as const

export const add = (a: V3, b: V3): V3 => [a[0] + b[0], a[1] + b[1], a[2] + b[2]]
const sub = (a: V3, b: V3): V3 => [a[0] - b[0], a[1] - b[1], a[2] - b[2]]
export const mul = (a: V3, s: number): V3 => [a[0] * s, a[1] * s, a[2] * s]
const cross = (a: V3, b: V3): V3 => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
]
export const unit = (a: V3): V3 => mul(a, 1 / (Math.hypot(...a) || 1))
/** What lies between two points or colours: the first one if `t` is 0, the second one if it is 1. */
export const mix = (a: V3, b: V3, t: number): V3 => add(mul(a, 1 - t), mul(b, t))

/** "#rrggbb" as three numbers up to 1. */
export function rgb(color: string): V3 {
  const n = Number.parseInt(color.slice(1), 16)
  return [(n >> 16) / 255, ((n >> 8) & 255) / 255, (n & 255) / 255]
}

interface Lump {
  /** How far the surface is pushed out in a direction; 1 leaves the ball as it is. */
  shape?: (direction: V3) => number
  /** Faces around the ball, and from its bottom to its top. */
  detail?: number
  /** Faces with visible edges, as on a rough stone, instead of a smooth surface. */
  rough?: boolean
}

/** The triangles of one thing. x grows to the right, y towards the viewer, z upward, in pixels. */
export class Mesh {
  /** The corners, `CORNER` numbers each; only the first `length` numbers are in use. */
  data = new Float32Array(4096)
  length = 0
  /** Numbers from 0 to 1, the same for the same seed. */
  readonly random: () => number
  #color: V3 = [1, 1, 1]
  #material = 0
  #origin: V3 = [0, 0, 0]
  #cos = 1
  #sin = 0
  #size = 1

  constructor(seed = 1) {
    this.random = random(seed)
  }

  /** Sets the material and colour of all parts that follow; `shade` makes the colour darker or lighter. */
  paint(material: Material, color: string | V3, shade = 1): this {
    this.#material = materials.indexOf(material)
    this.#color = mul(typeof color === 'string' ? rgb(color) : color, shade)
    return this
  }

  /** Moves, turns (in degrees) and scales all that `build` adds. */
  at(x: number, y: number, z: number, turn: number, size: number, build: () => void): this {
    const kept = [this.#origin, this.#cos, this.#sin, this.#size] as const
    this.#origin = this.#place([x, y, z])
    const [c, s] = [Math.cos((turn * Math.PI) / 180), Math.sin((turn * Math.PI) / 180)]
    ;[this.#cos, this.#sin] = [this.#cos * c - this.#sin * s, this.#sin * c + this.#cos * s]
    this.#size *= size
    build()
    ;[this.#origin, this.#cos, this.#sin, this.#size] = kept
    return this
  }

  // from the part that `at` builds to the whole thing: directions, and points
  #turn(v: V3): V3 {
    return [v[0] * this.#cos - v[1] * this.#sin, v[0] * this.#sin + v[1] * this.#cos, v[2]]
  }
  #place(v: V3): V3 {
    return add(mul(this.#turn(v), this.#size), this.#origin)
  }

  /** One corner of a triangle; (u, v) is its place in the material's pattern, `shade` the factor for its brightness. */
  corner(point: V3, normal: V3, u: number, v: number, shade = 1): void {
    if (this.length + CORNER > this.data.length) {
      const larger = new Float32Array(this.data.length * 2)
      larger.set(this.data)
      this.data = larger
    }
    const p = this.#place(point)
    const n = this.#turn(normal)
    const c = this.#color
    this.data.set([...p, ...n, u, v, c[0] * shade, c[1] * shade, c[2] * shade, this.#material], this.length)
    this.length += CORNER
  }

  /** A flat face by its four corners, counterclockwise; the pattern starts at the first one, unless `uv` places it. */
  quad(a: V3, b: V3, c: V3, d: V3, uv?: readonly [V2, V2, V2, V2]): this {
    const n = unit(cross(sub(b, a), sub(d, a)))
    const w = Math.hypot(...sub(b, a))
    const h = Math.hypot(...sub(d, a))
    const [ua, ub, uc, ud] = uv ?? [
      [0, 0],
      [w, 0],
      [w, h],
      [0, h],
    ]
    this.corner(a, n, ...ua)
    this.corner(b, n, ...ub)
    this.corner(c, n, ...uc)
    this.corner(a, n, ...ua)
    this.corner(c, n, ...uc)
    this.corner(d, n, ...ud)
    return this
  }

  /**
   * A box between two opposite corners, without its lower face, which nobody sees. `cut` bevels its upper edges by so
   * many pixels, so that they catch the light.
   */
  box(x0: number, y0: number, z0: number, x1: number, y1: number, z1: number, cut = 0): this {
    // the height where the bevel begins
    const t = z1 - cut
    const wall = (ax: number, ay: number, bx: number, by: number) =>
      this.quad([ax, ay, z0], [bx, by, z0], [bx, by, t], [ax, ay, t])
    wall(x0, y1, x1, y1)
    wall(x1, y0, x0, y0)
    wall(x1, y1, x1, y0)
    wall(x0, y0, x0, y1)
    // the sides of the upper face, inside of the bevel
    const [left, back, right, front] = [x0 + cut, y0 + cut, x1 - cut, y1 - cut]
    this.quad([left, front, z1], [right, front, z1], [right, back, z1], [left, back, z1])
    if (cut) {
      this.quad([x0, y1, t], [x1, y1, t], [right, front, z1], [left, front, z1])
      this.quad([x1, y0, t], [x0, y0, t], [left, back, z1], [right, back, z1])
      this.quad([x1, y1, t], [x1, y0, t], [right, back, z1], [right, front, z1])
      this.quad([x0, y0, t], [x0, y1, t], [left, front, z1], [left, back, z1])
    }
    return this
  }

  /**
   * A curved surface of columns and rows of faces: `point` gives its points for u and v from 0 to 1, `pattern` their
   * places in the material's pattern.
   */
  sheet(
    columns: number,
    rows: number,
    point: (u: number, v: number) => V3,
    pattern?: (u: number, v: number) => V2,
  ): this {
    const normal = (u: number, v: number): V3 => {
      const step = 0.01
      const du = sub(point(Math.min(1, u + step), v), point(Math.max(0, u - step), v))
      const dv = sub(point(u, Math.min(1, v + step)), point(u, Math.max(0, v - step)))
      return unit(cross(du, dv))
    }
    /** Adds the corner between the columns and rows of faces with these numbers. */
    const put = (i: number, j: number) => {
      const u = i / columns
      const v = j / rows
      this.corner(point(u, v), normal(u, v), ...(pattern?.(u, v) ?? [u, v]))
    }
    for (let i = 0; i < columns; i++)
      for (let j = 0; j < rows; j++) for (const [a, b] of SQUARE) put(i + a, j + b)
    return this
  }

  /**
   * A tube along a line of points (or x, y, z, x, y, z, ...), with one radius or one for each point. `sides` is the number
   * of its faces all round.
   */
  tube(line: readonly V3[] | readonly number[], radius: readonly number[] | number, sides = 8): this {
    const points = isFlat(line) ? inThrees(line) : line
    const radiusAt = (i: number) => (typeof radius === 'number' ? radius : (radius[i] ?? 0))
    /** The length of the line up to a point. */
    let along = 0
    const rings = points.map((middle, i) => {
      const next = points[Math.min(points.length - 1, i + 1)] as V3
      const previous = points[Math.max(0, i - 1)] as V3
      const dir = unit(sub(next, previous))
      // two directions across the line; any will do that isn't the line's own
      const side = unit(cross(dir, Math.abs(dir[2]) < 0.9 ? [0, 0, 1] : [1, 0, 0]))
      const up = cross(side, dir)
      along += i ? Math.hypot(...sub(middle, previous)) : 0
      return { middle, side, up, radius: radiusAt(i), along }
    })
    for (let i = 1; i < rings.length; i++)
      for (let s = 0; s < sides; s++) {
        /** Adds the corner on a ring, `t` faces round it. */
        const put = (k: number, t: number) => {
          const ring = rings[k] as (typeof rings)[0]
          const angle = (t / sides) * Math.PI * 2
          const normal = add(mul(ring.side, Math.cos(angle)), mul(ring.up, Math.sin(angle)))
          const point = add(ring.middle, mul(normal, ring.radius))
          this.corner(point, normal, angle * ring.radius, ring.along)
        }
        for (const [a, b] of SQUARE) put(i - 1 + b, s + a)
      }
    return this
  }

  /**
   * A body as from a potter's wheel, standing on (x, y, z). The profile goes radius, height, radius, height, ... from
   * the bottom up; `faceted` gives it hard edges.
   */
  turned(
    x: number,
    y: number,
    z: number,
    profile: readonly number[],
    sides = 12,
    { faceted = false } = {},
  ): this {
    for (let i = 2; i < profile.length; i += 2) {
      const [r0 = 0, z0 = 0, r1 = 0, z1 = 0] = profile.slice(i - 2, i + 2)
      // where this part of the profile faces: away from the axis, and upward
      const slope = unit([z1 - z0, 0, r0 - r1])
      for (let s = 0; s < sides; s++) {
        const angle = (t: number) => ((t + 0.5) / sides) * Math.PI * 2
        const put = (r: number, h: number, t: number) => {
          // where the surface faces, and where the corner is: a hard face has the normal of its middle everywhere
          const a = angle(faceted ? s + 0.5 : t)
          const b = angle(t)
          this.corner(
            [x + Math.cos(b) * r, y + Math.sin(b) * r, z + h],
            [Math.cos(a) * slope[0], Math.sin(a) * slope[0], slope[2]],
            (t / sides) * Math.PI * 2 * Math.max(r0, r1),
            h,
          )
        }
        for (const [a, isUpper] of SQUARE) put(isUpper ? r1 : r0, isUpper ? z1 : z0, s + a)
      }
    }
    return this
  }

  /** A ball by its middle and its radius along x, y and z, which may be pushed out of shape. */
  lump(middle: V3, radius: V3, { shape = () => 1, detail = 10, rough = false }: Lump = {}): this {
    const point = (i: number, j: number): V3 => {
      const a = (i / detail) * Math.PI * 2
      const b = (j / detail) * Math.PI - Math.PI / 2
      const dir: V3 = [Math.cos(a) * Math.cos(b), Math.sin(a) * Math.cos(b), Math.sin(b)]
      const s = shape(dir)
      return [
        middle[0] + dir[0] * radius[0] * s,
        middle[1] + dir[1] * radius[1] * s,
        middle[2] + dir[2] * radius[2] * s,
      ]
    }
    const smoothNormal = (p: V3): V3 =>
      unit([
        (p[0] - middle[0]) / radius[0] ** 2,
        (p[1] - middle[1]) / radius[1] ** 2,
        (p[2] - middle[2]) / radius[2] ** 2,
      ])
    for (let i = 0; i < detail; i++)
      for (let j = 0; j < detail; j++) {
        const [p, q, s, t] = [point(i, j), point(i + 1, j), point(i + 1, j + 1), point(i, j + 1)]
        for (const face of [
          [p, q, s],
          [p, s, t],
        ] as const) {
          let flat = unit(cross(sub(face[1], face[0]), sub(face[2], face[0])))
          const out = smoothNormal(face[0])
          // the normal of the face has to point outward
          if (flat[0] * out[0] + flat[1] * out[1] + flat[2] * out[2] < 0) flat = mul(flat, -1)
          for (const corner of face)
            this.corner(
              corner,
              // rough: mostly the face's own normal
              rough ? unit(add(mul(flat, 2), smoothNormal(corner))) : smoothNormal(corner),
              corner[0],
              corner[2],
            )
        }
      }
    return this
  }

  /**
   * A flat leaf that grows from `stem` along `dir`; its width lies along `across`. It has the normal of the crown around
   * it, so that both are lit alike.
   */
  leaf(stem: V3, dir: V3, across: V3, length: number, width: number, normal: V3, shade = 1): this {
    const d = mul(unit(dir), length / 2)
    const w = mul(unit(across), width / 2)
    const c = add(stem, d)
    const put = (u: number, v: number) => this.corner(add(c, add(mul(d, u), mul(w, v))), normal, u, v, shade)
    // from -1 to 1 along and across the leaf
    for (const [a, b] of SQUARE) put(a * 2 - 1, b * 2 - 1)
    return this
  }
}

type V2 = readonly [number, number]

const isFlat = (line: readonly V3[] | readonly number[]): line is readonly number[] =>
  typeof line[0] === 'number'
const inThrees = (line: readonly number[]): V3[] =>
  Array.from({ length: line.length / 3 }, (_, i) => line.slice(i * 3, i * 3 + 3) as unknown as V3)
