interface Point {
  x: number
  y: number
}
interface Size {
  width: number
  height: number
}

/** The horizontal distance between the pointer and the tip. */
const DISTANCE = 110
/** The distance from the edge of the screen, for tips next to the pointer and for wide ones. */
const MARGIN = 100
const WIDE_MARGIN = 200

/**
 * The position of a tip's middle. It is next to the pointer, on the side with enough space; wide tips are in front of
 * it. The whole tip stays on the screen. `half` is half the size of the screen, whose middle is the origin.
 */
export function tipsPlace(pointer: Point, { width, height }: Size, half: Size): Point {
  const y = inside(pointer.y, height / 2, half.height)
  // a wide tip fits on neither side of the pointer
  if (width + DISTANCE + MARGIN >= half.width)
    return { x: inside(pointer.x, width / 2 + WIDE_MARGIN, half.width), y }
  const hasRoomOnRight = pointer.x < 0 || pointer.x + DISTANCE + width + MARGIN <= half.width
  const offset = DISTANCE + width / 2
  return { x: hasRoomOnRight ? pointer.x + offset : pointer.x - offset, y }
}

/**
 * Moves the middle of something towards the middle of the screen, as far as needed to keep it on the screen. `halfSize`
 * is half its width or height, and `edge` the coordinate of the screen's edge.
 */
function inside(position: number, halfSize: number, edge: number): number {
  const excess = Math.max(0, Math.abs(position) + halfSize - edge)
  return Math.sign(position) * Math.max(0, Math.abs(position) - excess)
}
