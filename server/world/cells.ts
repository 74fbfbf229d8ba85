// Cells and the eight directions between them, clockwise from up.

/** A cell of a map: its column and row. */
export interface Cell {
  x: number
  y: number
}

/** The change of column and row with a step in each direction. */
export const steps: readonly (readonly [dx: number, dy: number])[] = [
  [0, -1],
  [1, -1],
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
  [-1, -1],
]

/** A direction from 0 to 7, after a turn that may have led below or above these. */
export const wrapped = (dir: number): number => dir & 7

/** The cell `count` steps away. Directions below 0 or above 7 wrap around. */
export function next({ x, y }: Cell, dir: number, count = 1): Cell {
  const [dx, dy] = steps[wrapped(dir)] ?? [0, 0]
  return { x: x + dx * count, y: y + dy * count }
}

/** The distance in steps: a diagonal step counts as one. */
export const distance = (a: Cell, b: Cell): number => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y))

/** Whether two cells are at most `range.x` columns and `range.y` rows apart. */
export const within = (a: Cell, b: Cell, range: { x: number; y: number }): boolean =>
  Math.abs(a.x - b.x) <= range.x && Math.abs(a.y - b.y) <= range.y

/** Down on the screen: the direction in which figures look at first. */
export const DOWN = 4

/** The direction in which another cell lies; `ifSame` if it is the same cell. */
export function directionTo(from: Cell, to: Cell, ifSame = DOWN): number {
  const [right, up] = [to.x - from.x, from.y - to.y]
  if (!right && !up) return ifSame
  return (Math.round(Math.atan2(right, up) / (Math.PI / 4)) + 8) % 8
}

/**
 * A direction, then its neighbours, nearest first: the ways around an obstacle. `side` says on which side they begin.
 * The values may be below 0 or above 7 (see `wrapped`).
 */
export const around = (dir: number, side: 1 | -1): readonly number[] =>
  [0, side, -side, side * 2, side * -2].map(turn => dir + turn)
