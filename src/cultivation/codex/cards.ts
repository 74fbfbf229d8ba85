/** A card that the player has. */
export interface CardRecord {
  id: string
  /** From 1. */
  lv: number
  /** How far it is strengthened. */
  slv: number
}

/** All of the player's cards, by their ids. */
export const cards = new Map<string, CardRecord>()
