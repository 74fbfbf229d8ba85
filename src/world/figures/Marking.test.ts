import { expect, test } from 'vitest'
import { type Cells, outlines } from './Marking'
import { shapeOf } from './shapes'

/** The farthest cell of any shape here. */
const FAR = 9
const near = Array.from({ length: 2 * FAR + 1 }, (_, i) => i - FAR)
/** The cells of a shape by its code: "yx" is a square, "hx" a ring, "jx" a line. */
const cellsOf = (code: string, length: number, width: number, dir = 0): Cells =>
  near.flatMap(dy =>
    near.filter(dx => shapeOf(code, length, width, dir)(dx, dy)).map(dx => [dx, dy] as const),
  )

// the number of sides of each outline
test.each([
  ['a square', cellsOf('yx', 2, 0), [20]],
  ['a ring has an outer and an inner outline', cellsOf('hx', 3, 1), [28, 12]],
  ['a diagonal line is connected at the corners of its cells', cellsOf('jx', 4, 1, 3), [20]],
  [
    'two separate cells',
    [
      [0, 0],
      [3, 0],
    ] as Cells,
    [4, 4],
  ],
])('%s', (_, cells, lengths) => {
  const rounds = outlines(cells)
  expect(rounds.map(sides => sides.length)).toEqual(lengths)
  for (const sides of rounds)
    for (const [i, [x, y, wayX, wayY]] of sides.entries())
      expect(sides[(i + 1) % sides.length]?.slice(0, 2)).toEqual([x + wayX, y + wayY])
})
