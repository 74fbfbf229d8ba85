// The rules of donations that client and server share.

/** The points that the pieces of one donation must reach together, and the most pieces in one. */
export const maxScore = 1000
export const MOST_PIECES = 15
/** The kinds of reward: once, or three times for players who have recharged today. */
export const NORMAL = 1
export const TRIPLE = 2
