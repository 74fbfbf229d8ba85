/** The ground of a map as the server needs it. */
export interface Grid {
  readonly cols: number
  readonly rows: number
  /** Whether nobody can stand there; cells outside are blocked. */
  isBlocked(x: number, y: number): boolean
  /** Whether nobody may be harmed there. */
  isSafe(x: number, y: number): boolean
}

/** The free cell nearest to a place, ring by ring. */
export function freeNear(grid: Grid, x: number, y: number): { x: number; y: number } {
  for (let far = 0; far < Math.max(grid.cols, grid.rows); far++)
    for (let dy = -far; dy <= far; dy++)
      for (let dx = -far; dx <= far; dx += Math.abs(dy) === far ? 1 : 2 * far || 1)
        if (!grid.isBlocked(x + dx, y + dy)) return { x: x + dx, y: y + dy }
  throw new Error('a map without a free cell')
}
