import { CritterUtils } from './CritterUtils'

/** Whether the cell `dx`, `dy` from the middle belongs to a shape. */
export type Shape = (dx: number, dy: number) => boolean

/** A shape that depends on a direction. `fits` gets the distance ahead on both axes, and the distance sideways. */
const directed =
  (dir: number, fits: (onX: number, onY: number, aside: number) => boolean): Shape =>
  (dx, dy) => {
    const step = CritterUtils.g_cell_step[dir] ?? { x: 0, y: 0 }
    return fits(dx * step.x, dy * step.y, Math.abs(dx * step.y - dy * step.x))
  }

/** A quarter circle. */
export const sector = (range: number, dir: number): Shape =>
  directed(dir, (onX, onY, aside) => onY >= 0 && onX <= range && onY <= range && onX + onY >= aside)

/** A strip that begins at the middle. */
export const band = (length: number, width: number, dir: number): Shape => {
  const half = Math.ceil(width / 2)
  return directed(
    dir,
    (onX, onY, aside) => onX >= 0 && onY >= 0 && onX <= length && onY <= length && aside < half,
  )
}

/** All cells up to `range` columns and rows away. */
const square =
  (range: number): Shape =>
  (dx, dy) =>
    Math.abs(dx) <= range && Math.abs(dy) <= range

/** A square without its inner part. */
const ring =
  (range: number, inner: number): Shape =>
  (dx, dy) =>
    square(range)(dx, dy) && !square(inner)(dx, dy)

/** The shape that a code in the design tables means. */
export function shapeOf(code: string, length: number, width: number, dir: number): Shape {
  if (code === 'jx') return band(length, width, dir)
  if (code === 'hx') return ring(length, width)
  return code === 'sx' ? sector(length, dir) : square(length)
}
