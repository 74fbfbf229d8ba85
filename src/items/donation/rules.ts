// The rules of donations that client and server share.

/** The points that the pieces of a donation must reach together; no more pieces are accepted then. */
export const maxScore = 1000
/** The most pieces in a donation. */
export const MOST_PIECES = 15
/** The kind of donation that brings the reward once. */
export const NORMAL = 1
/** The kind that brings it three times, for players who have recharged today. */
export const TRIPLE = 2
