/** The ground of a map as the server needs it. */
export interface Grid {
  readonly cols: number
  readonly rows: number
  /** Whether nobody can stand there; cells outside are blocked. */
  isBlocked(x: number, y: number): boolean
  /** 0 outside of all areas. */
  areaAt(x: number, y: number): number
  mayFight(area: number): boolean
}

/** Ground without obstacles. */
export const openGrid = (cols = 120, rows = 120): Grid => ({
  cols,
  rows,
  isBlocked: (x, y) => x < 0 || y < 0 || x >= cols || y >= rows,
  areaAt: () => 0,
  mayFight: () => true,
})

/** The free cell nearest to a place, ring by ring. */
export function freeNear(grid: Grid, x: number, y: number): { x: number; y: number } {
  for (let far = 0; far < Math.max(grid.cols, grid.rows); far++)
    for (let dy = -far; dy <= far; dy++)
      for (let dx = -far; dx <= far; dx += Math.abs(dy) === far ? 1 : 2 * far || 1)
        if (!grid.isBlocked(x + dx, y + dy)) return { x: x + dx, y: y + dy }
  throw new Error('a map without a free cell')
}
