// The arrangement of the pictures on a sheet. The tool that draws sheets uses it, and so does the game, which
// calculates the positions from the sizes instead of storing them.

/** Pixels between two pictures. */
const GAP = 2

/** The widest sheet in pixels. */
const MAX_WIDTH = 4096
/** How much wider than a square a sheet is, because its rows are never quite full. */
const SPARE = 1.04

interface Size {
  w: number
  h: number
}

/** Arranges pictures in rows, the tallest first, on a sheet that is about as wide as it is high. */
export function arrangeInRows<P extends Size>(pictures: readonly P[]) {
  const area = pictures.reduce((sum, p) => sum + (p.w + GAP) * (p.h + GAP), 0)
  const widest = Math.max(1, ...pictures.map(p => p.w + GAP))
  const limit = Math.min(MAX_WIDTH, Math.max(widest, Math.ceil(Math.sqrt(area) * SPARE)))
  const places = new Map<P, { x: number; y: number }>()
  let [x, y, rowHeight, width] = [0, 0, 0, 0]
  for (const picture of [...pictures].sort((a, b) => b.h - a.h || b.w - a.w)) {
    if (x + picture.w + GAP > limit) {
      x = 0
      y += rowHeight
      rowHeight = 0
    }
    places.set(picture, { x, y })
    x += picture.w + GAP
    rowHeight = Math.max(rowHeight, picture.h + GAP)
    width = Math.max(width, x)
  }
  return { places, width: Math.max(1, width), height: Math.max(1, y + rowHeight) }
}
