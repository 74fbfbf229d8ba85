// What client and server know of gifts.

/** What the pieces of one gift must be worth together, and how many there may be. */
export const maxScore = 1000
export const MOST = 15
/** The reward once, or three times for those who have paid today. */
export const NORMAL = 1
export const TRIPLE = 2
