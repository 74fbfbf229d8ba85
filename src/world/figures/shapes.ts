import { CritterUtils } from './CritterUtils'

/** Whether the cell `dx`, `dy` from the middle belongs to a shape. */
export type Shape = (dx: number, dy: number) => boolean

/**
 * A shape that depends on a direction. `fits` receives how many columns and rows a cell is ahead in that direction,
 * and how far it is to the side.
 */
const directed =
  (dir: number, fits: (columnsAhead: number, rowsAhead: number, aside: number) => boolean): Shape =>
  (dx, dy) => {
    const step = CritterUtils.g_cell_step[dir] ?? { x: 0, y: 0 }
    return fits(dx * step.x, dy * step.y, Math.abs(dx * step.y - dy * step.x))
  }

/** A quarter circle. */
export const sector = (range: number, dir: number): Shape =>
  directed(
    dir,
    (columns, rows, aside) => rows >= 0 && columns <= range && rows <= range && columns + rows >= aside,
  )

/** A strip that begins at the middle. */
export const band = (length: number, width: number, dir: number): Shape => {
  const half = Math.ceil(width / 2)
  return directed(
    dir,
    (columns, rows, aside) =>
      columns >= 0 && rows >= 0 && columns <= length && rows <= length && aside < half,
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
  switch (code) {
    // 矩形
    case 'jx':
      return band(length, width, dir)
    // 环形
    case 'hx':
      return ring(length, width)
    // 扇形
    case 'sx':
      return sector(length, dir)
    // 圆形 ('yx'), which is a square of cells in spite of its name
    default:
      return square(length)
  }
}
