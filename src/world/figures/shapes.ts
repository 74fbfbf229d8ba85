import { CritterUtils } from './CritterUtils'

/** Whether a cell `dx`, `dy` from the middle belongs to a shape that looks in a direction. */
export type Shape = (dx: number, dy: number) => boolean

/** How far a cell is ahead along each axis, and how far aside. */
const ahead =
  (dir: number, fits: (onX: number, onY: number, aside: number) => boolean): Shape =>
  (dx, dy) => {
    const step = CritterUtils.g_cell_step[dir] ?? { x: 0, y: 0 }
    return fits(dx * step.x, dy * step.y, Math.abs(dx * step.y - dy * step.x))
  }

/** A quarter circle. */
export const sector = (range: number, dir: number): Shape =>
  ahead(dir, (onX, onY, aside) => onY >= 0 && onX <= range && onY <= range && onX + onY >= aside)

export const band = (length: number, width: number, dir: number): Shape => {
  const half = Math.ceil(width / 2)
  return ahead(
    dir,
    (onX, onY, aside) => onX >= 0 && onY >= 0 && onX <= length && onY <= length && aside < half,
  )
}

const square =
  (range: number): Shape =>
  (dx, dy) =>
    Math.abs(dx) <= range && Math.abs(dy) <= range

/** A square with its middle left out. */
const ring =
  (range: number, inner: number): Shape =>
  (dx, dy) =>
    square(range)(dx, dy) && !square(inner)(dx, dy)

/** By the words of the design tables. */
export function shapeOf(word: string, length: number, width: number, dir: number): Shape {
  if (word === 'jx') return band(length, width, dir)
  if (word === 'hx') return ring(length, width)
  return word === 'sx' ? sector(length, dir) : square(length)
}
