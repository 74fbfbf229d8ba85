// Where names stand on the picture of a map, in units of the window, upwards from its middle.

/** By its middle. */
export interface Place {
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

const HEIGHT = 27
/** The size of a sign of writing, and of the paper around a name. */
const LETTER = 22
const PAPER = 12
/** A name covered by another one can't be read; a sign is still known by what is left of it. */
const [NAME, SIGN] = [3, 1]

export const signAt = (x: number, y: number): Place => ({ x, y, width: 34, height: 34 })

/** From the sign to its name, the best first: above, below, beside, and then a row further away. */
function* around({ x, y, height }: Place, width: number): Generator<Place> {
  const row = (height + HEIGHT) / 2
  const far = row + HEIGHT
  const beside = (height + width) / 2
  const aside = width / 3
  const steps = [
    [0, row],
    [0, -row],
    [beside, 0],
    [-beside, 0],
    ...[aside, -aside].flatMap(dx => [row, -row].map(dy => [dx, dy])),
    [0, far],
    [0, -far],
  ] as const
  for (const [dx = 0, dy = 0] of steps) yield { x: x + dx, y: y + dy, width, height: HEIGHT }
}

const common = (a: Place, b: Place): number =>
  Math.max(0, (a.width + b.width) / 2 - Math.abs(a.x - b.x)) *
  Math.max(0, (a.height + b.height) / 2 - Math.abs(a.y - b.y))

/** The place near a sign where a name covers nothing, or else the least. */
export function placeOf(name: string, sign: Place, signs: readonly Place[], names: readonly Place[]): Place {
  const cover = (place: Place) =>
    names.reduce((sum, other) => sum + NAME * common(place, other), 0) +
    signs.reduce((sum, other) => sum + SIGN * common(place, other), 0)
  let best = { place: sign, cost: Number.POSITIVE_INFINITY }
  for (const place of around(sign, name.length * LETTER + PAPER)) {
    const cost = cover(place)
    if (cost < best.cost) best = { place, cost }
  }
  return best.place
}
