// How long the server waits for players whose connection is broken or silent.

/**
 * Ms that a player stays in the world after his connection was closed. A page that reloads closes it just like one that
 * is closed for good, so only then does he count as gone.
 */
export const PATIENCE = 60_000

/**
 * Ms of silence after which a player counts as gone, though his connection may look open for hours. A client sends
 * something every 3 s, and at least once a minute while its page is hidden, so a silent one is frozen, asleep or out of
 * reach.
 */
export const SILENCE = 75_000

/** Ms of silence after which a player can't defend his character any more. */
export const NUMB = 10_000

/** Ms that the server can be asleep (in standby, say) without treating its players as gone. */
export const NAP = 600_000
