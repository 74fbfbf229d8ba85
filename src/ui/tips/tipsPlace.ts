interface Point {
  x: number
  y: number
}
interface Size {
  width: number
  height: number
}

/** What the thumb or pointer covers between itself and the tip. */
const BESIDE = 110
const MARGIN = 100
const WIDE_MARGIN = 200

/**
 * The middle of a tip: beside the pointer, on the side where it fits; wide tips over it. All of it stays on the
 * screen. `half` is half the screen, the origin its middle.
 */
export function tipsPlace(at: Point, { width, height }: Size, half: Size): Point {
  const y = inside(at.y, height / 2, half.height)
  if (width + BESIDE + MARGIN >= half.width)
    return { x: inside(at.x, width / 2 + WIDE_MARGIN, half.width), y }
  const isFull = at.x >= 0 && at.x + width + BESIDE + MARGIN > half.width
  return { x: at.x + (width / 2 + BESIDE) * (isFull ? -1 : 1), y }
}

/** Moves toward the middle by what stands out, and never past it. */
function inside(at: number, half: number, edge: number): number {
  const excess = Math.max(0, Math.abs(at) + half - edge)
  return Math.sign(at) * Math.max(0, Math.abs(at) - excess)
}
