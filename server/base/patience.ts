/**
 * Who has no line stays in the world for this many ms, however the line ended: a page that is loaded anew closes it as one
 * does that is closed for good. Whoever isn't back by then has left.
 */
export const PATIENCE = 60_000

/**
 * A client says something every 3 s, and at least once a minute while its page is hidden. One that is silent for this many ms
 * is frozen, asleep or out of reach: its player has left, though the line may look open for hours.
 */
export const SILENCE = 75_000

/** Ms of silence after which nobody is there to defend a figure. */
export const NUMB = 10_000

/** Ms that the server can sleep without anybody's having left. */
export const NAP = 600_000
