/** The ring of speed at a level: the player's own one, and the one that newcomers are lent. */
export const ringAt = (level: number): string => `TJ8000${String(level).padStart(2, '0')}`

/** Where it is worn, in `equipNormal`. */
export const RING_SLOT = 3
