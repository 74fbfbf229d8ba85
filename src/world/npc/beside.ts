/** Places in front of a townsperson, in cells, the best ones first. They are to the side, so that nobody is covered. */
export const NPC_SPOTS: readonly (readonly [x: number, y: number])[] = [
  [2, 1],
  [-2, 1],
  [5, 1],
  [-5, 1],
  [3, 4],
  [-3, 4],
]
/** Columns and rows around such a place in which nobody else may be. */
export const PERSONAL_SPACE = 2
