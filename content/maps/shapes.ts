// Shapes on the ground of a map. Places and sizes are in cells, which are squares as seen from above.

/**
 * A shape, as the distance of a place to its edge: negative inside. Only its sign is exact everywhere, since ovals and
 * combined shapes estimate the distance.
 */
export type Shape = (x: number, y: number) => number

export type Point = readonly [x: number, y: number]

/** A shape that covers the whole map, with every place far from its edge. */
export const everywhere: Shape = () => -9
/** A shape that covers nothing, and is far from every place. */
export const nowhere: Shape = () => 99

/** A rectangle by its upper left corner and its size; `round` is the radius of its corners. */
export function rect(left: number, top: number, width: number, height: number, round = 0): Shape {
  const rx = width / 2
  const ry = height / 2
  const cx = left + rx
  const cy = top + ry
  return (x, y) => {
    const dx = Math.abs(x - cx) - rx + round
    const dy = Math.abs(y - cy) - ry + round
    return Math.hypot(Math.max(dx, 0), Math.max(dy, 0)) + Math.min(Math.max(dx, dy), 0) - round
  }
}

/** An oval by its middle and half its width and height. */
export function oval(cx: number, cy: number, rx: number, ry = rx): Shape {
  const r = Math.min(rx, ry)
  return (x, y) => (Math.hypot((x - cx) / rx, (y - cy) / ry) - 1) * r
}

/** Points from a flat list: x, y, x, y, ... */
export function toPoints(list: readonly number[]): Point[] {
  return Array.from({ length: list.length / 2 }, (_, i) => [list[i * 2] ?? 0, list[i * 2 + 1] ?? 0])
}

/** A band of a width along a curve through the points x, y, x, y, ... */
export function way(points: readonly number[], width: number): Shape {
  const legs = smooth(toPoints(points))
  let left = Number.POSITIVE_INFINITY
  let top = left
  let right = -left
  let bottom = -left
  for (const [x, y] of legs) {
    left = Math.min(left, x)
    right = Math.max(right, x)
    top = Math.min(top, y)
    bottom = Math.max(bottom, y)
  }
  const r = width / 2
  return (x, y) => {
    // far away, the distance to the rectangle around the band is exact enough
    const away = Math.hypot(Math.max(left - x, 0, x - right), Math.max(top - y, 0, y - bottom))
    if (away > r + 6) return away - r
    let squared = Number.POSITIVE_INFINITY
    for (let i = 1; i < legs.length; i++)
      squared = Math.min(squared, squaredDistance(x, y, legs[i - 1] as Point, legs[i] as Point))
    return Math.sqrt(squared) - r
  }
}

/** The area inside a closed curve through the points x, y, x, y, ... */
export function patch(points: readonly number[]): Shape {
  const edge = smooth(toPoints(points), { closed: true })
  return (x, y) => {
    let squared = Number.POSITIVE_INFINITY
    // the even-odd rule: a place is inside if a line from it to the right crosses the edge an odd number of times
    let inside = false
    for (let i = 1; i < edge.length; i++) {
      const a = edge[i - 1] as Point
      const b = edge[i] as Point
      squared = Math.min(squared, squaredDistance(x, y, a, b))
      const isInRow = a[1] > y !== b[1] > y
      if (isInRow && x < ((b[0] - a[0]) * (y - a[1])) / (b[1] - a[1]) + a[0]) inside = !inside
    }
    return inside ? -Math.sqrt(squared) : Math.sqrt(squared)
  }
}

/** All places that are in at least one of the shapes. */
export const union =
  (...shapes: Shape[]): Shape =>
  (x, y) => {
    let d = Number.POSITIVE_INFINITY
    for (const shape of shapes) d = Math.min(d, shape(x, y))
    return d
  }

/** All places that are in both shapes. */
export const intersection =
  (a: Shape, b: Shape): Shape =>
  (x, y) =>
    Math.max(a(x, y), b(x, y))

/** The first shape without the places that the others cover. */
export const difference =
  (shape: Shape, ...holes: Shape[]): Shape =>
  (x, y) => {
    let d = shape(x, y)
    for (const hole of holes) d = Math.max(d, -hole(x, y))
    return d
  }

/** All places that the shape doesn't cover. */
export const outside =
  (shape: Shape): Shape =>
  (x, y) =>
    -shape(x, y)

/** The shape without a margin of this many cells along its edge. */
export const inset =
  (shape: Shape, margin: number): Shape =>
  (x, y) =>
    shape(x, y) + margin

/** The square of the distance from a place to the line between two points. */
function squaredDistance(x: number, y: number, a: Point, b: Point): number {
  const dx = b[0] - a[0]
  const dy = b[1] - a[1]
  const t = Math.min(1, Math.max(0, ((x - a[0]) * dx + (y - a[1]) * dy) / (dx * dx + dy * dy || 1)))
  const ex = x - a[0] - dx * t
  const ey = y - a[1] - dy * t
  return ex * ex + ey * ey
}

/** The number of straight pieces that a curve has between two of its points. */
const LEGS = 4

/** A smooth curve through the points (a Catmull-Rom spline), in straight pieces. */
function smooth(points: readonly Point[], { closed = false } = {}): Point[] {
  const n = points.length
  const pointAt = (i: number) =>
    (closed ? points[(i + n) % n] : points[Math.min(n - 1, Math.max(0, i))]) as Point
  const out: Point[] = []
  const last = closed ? n : n - 1
  for (let i = 0; i < last; i++) {
    const [a, b, c, d] = [pointAt(i - 1), pointAt(i), pointAt(i + 1), pointAt(i + 2)]
    for (let k = 0; k < LEGS; k++) {
      const t = k / LEGS
      const mix = (j: 0 | 1) =>
        0.5 *
        (2 * b[j] +
          (c[j] - a[j]) * t +
          (2 * a[j] - 5 * b[j] + 4 * c[j] - d[j]) * t * t +
          (3 * b[j] - a[j] - 3 * c[j] + d[j]) * t * t * t)
      out.push([mix(0), mix(1)])
    }
  }
  out.push(pointAt(last))
  return out
}
