/** The ground of a map as the server needs it. */
export interface Grid {
  readonly cols: number
  readonly rows: number
  /** Whether no figure can stand on the cell; true outside of the map. */
  isBlocked(x: number, y: number): boolean
  /** Whether no player can be harmed on the cell. */
  isSafe(x: number, y: number): boolean
  /** Whether the cell belongs to a gate, which contests keep closed until they begin. */
  isGate(x: number, y: number): boolean
}

/** The ground of a map with its gates closed. */
export const gated = (grid: Grid): Grid => ({
  ...grid,
  isBlocked: (x, y) => grid.isBlocked(x, y) || grid.isGate(x, y),
})

/** The nearest free cell that `suits` accepts, at most `farthest` cells away; without one the nearest free cell. */
export function freeNear(
  grid: Grid,
  x: number,
  y: number,
  suits: (x: number, y: number) => boolean = () => true,
  farthest = Number.POSITIVE_INFINITY,
): { x: number; y: number } {
  for (let far = 0; far < Math.min(Math.max(grid.cols, grid.rows), farthest + 1); far++)
    for (let dy = -far; dy <= far; dy++) {
      // the ring consists of its whole first and last row, and of both ends of the rows in between
      const isWholeRow = Math.abs(dy) === far
      for (let dx = -far; dx <= far; dx += isWholeRow ? 1 : 2 * far)
        if (!grid.isBlocked(x + dx, y + dy) && suits(x + dx, y + dy)) return { x: x + dx, y: y + dy }
    }
  // none of the near cells suits, so any free one will do
  if (farthest < Number.POSITIVE_INFINITY) return freeNear(grid, x, y)
  throw new Error('a map without a free cell')
}
