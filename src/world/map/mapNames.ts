// Places for names on the picture of a map, in units of the window, measured upwards from its middle.

/** A rectangle, given by its middle. */
export interface Place {
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

/** The height of a name. */
const HEIGHT = 27
/** The width of a character, and of the paper around a name. */
const LETTER = 22
const PAPER = 12
/** How much it costs to cover a name and a sign: a covered name can't be read, but a sign is still recognisable. */
const [NAME_COST, SIGN_COST] = [3, 1]

/** The place of a sign. */
export const signAt = (x: number, y: number): Place => ({ x, y, width: 34, height: 34 })

/** Possible places for a sign's name, the best ones first: above, below, at the sides, and then farther away. */
function* around({ x, y, height }: Place, width: number): Generator<Place> {
  // distances between the middles of sign and name; a sign is as wide as high
  const row = (height + HEIGHT) / 2
  const far = row + HEIGHT
  const beside = (height + width) / 2
  const aside = width / 3
  const offsets = [
    [0, row],
    [0, -row],
    [beside, 0],
    [-beside, 0],
    ...[aside, -aside].flatMap(dx => [row, -row].map(dy => [dx, dy])),
    [0, far],
    [0, -far],
  ] as const
  for (const [dx = 0, dy = 0] of offsets) yield { x: x + dx, y: y + dy, width, height: HEIGHT }
}

/** The area that two places share. */
const overlap = (a: Place, b: Place): number =>
  Math.max(0, (a.width + b.width) / 2 - Math.abs(a.x - b.x)) *
  Math.max(0, (a.height + b.height) / 2 - Math.abs(a.y - b.y))

/** The place near a sign where a name covers as little as possible. */
export function placeOf(name: string, sign: Place, signs: readonly Place[], names: readonly Place[]): Place {
  const cover = (place: Place) =>
    names.reduce((sum, other) => sum + NAME_COST * overlap(place, other), 0) +
    signs.reduce((sum, other) => sum + SIGN_COST * overlap(place, other), 0)
  let best = { place: sign, cost: Number.POSITIVE_INFINITY }
  for (const place of around(sign, name.length * LETTER + PAPER)) {
    const cost = cover(place)
    if (cost < best.cost) best = { place, cost }
  }
  return best.place
}
