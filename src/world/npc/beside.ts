/** Where one stands before a townsperson: apart and to the side, so that nobody hides anybody. In cells, best first. */
export const BESIDE: readonly (readonly [x: number, y: number])[] = [
  [2, 1],
  [-2, 1],
  [5, 1],
  [-5, 1],
  [3, 4],
  [-3, 4],
]
/** How many columns and rows around one nobody else stands. */
export const ROOM = 2
