/** The id of the ring of speed (攻速戒指) at a level. New players are lent one. */
export const ringAt = (level: number): string => `TJ8000${String(level).padStart(2, '0')}`

/** The slot of the ring in the container `equipNormal`. */
export const RING_SLOT = 3
