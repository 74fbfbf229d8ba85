// Islands over the clouds with a balustrade along their edges.
import { put, type Thing } from './plan'
import type { Shape } from './shapes'
import { CELL } from './Terrain'

/** An oval island. */
export type Island = readonly [x: number, y: number, halfWidth: number, halfHeight: number]

/** Cells between the edge of an island and its balustrade. */
const MARGIN = 0.75

/** A balustrade along the edge of an island, open at the gates. */
export function balustradeAround(island: Island, gates: Shape, color: string): Thing[] {
  const [x, y, halfWidth, halfHeight] = island
  const count = Math.round((halfWidth + halfHeight) * 1.1)
  const pointAt = (i: number) => {
    const angle = (i / count) * Math.PI * 2
    return [x + Math.cos(angle) * (halfWidth - MARGIN), y + Math.sin(angle) * (halfHeight - MARGIN)] as const
  }
  const pieces = Array.from({ length: count }, (_, i) => {
    const [[ax, ay], [bx, by]] = [pointAt(i), pointAt(i + 1)]
    const length = Math.round(Math.hypot(bx - ax, by - ay) * CELL)
    const turn = (Math.atan2(by - ay, bx - ax) * 180) / Math.PI
    return put('fence', (ax + bx) / 2, (ay + by) / 2, { length, stone: true, color }, { turn })
  })
  // the place of a piece is its middle, and it is almost three cells long
  return pieces.filter(piece => gates(piece.x, piece.y) > 1.2)
}
