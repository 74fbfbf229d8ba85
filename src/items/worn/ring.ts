/** The id of the ring of speed (移动戒指) at a level. Newcomers are lent one. */
export const ringAt = (level: number): string => `TJ8000${String(level).padStart(2, '0')}`

/** The slot of the ring in the container `equipNormal`. */
export const RING_SLOT = 3
