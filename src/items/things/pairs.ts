/** Bracelets and rings are worn in pairs: each has the slot of its kind, and the next one. */
const PAIRS = [4, 6]

/** The slots of worn gear in which a piece can be. */
export const placesOf = (slot: number): number[] => (PAIRS.includes(slot) ? [slot, slot + 1] : [slot])
