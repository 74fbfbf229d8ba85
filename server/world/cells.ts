// Cells and the eight directions between them, clockwise from up.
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

/** The cell `count` steps away. Directions below 0 or above 7 wrap around. */
export function next({ x, y }: Cell, dir: number, count = 1): Cell {
  const [dx, dy] = steps[dir & 7] ?? [0, 0]
  return { x: x + dx * count, y: y + dy * count }
}

/** The distance in steps: a diagonal step counts as one. */
export const distance = (a: Cell, b: Cell): number => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y))

/** Whether two cells are at most `range.x` columns and `range.y` rows apart. */
export const within = (a: Cell, b: Cell, range: { x: number; y: number }): boolean =>
  Math.abs(a.x - b.x) <= range.x && Math.abs(a.y - b.y) <= range.y

/** The direction in which another cell lies; `ifSame` if it is the same cell. */
export function directionTo(from: Cell, to: Cell, ifSame = 4): number {
  const [right, up] = [to.x - from.x, from.y - to.y]
  if (!right && !up) return ifSame
  return (Math.round(Math.atan2(right, up) / (Math.PI / 4)) + 8) % 8
}

/** A direction, then its neighbours, nearest first: the ways around an obstacle. */
export const around = (dir: number, side: 1 | -1): readonly number[] =>
  [0, side, -side, side * 2, side * -2].map(turn => dir + turn)
