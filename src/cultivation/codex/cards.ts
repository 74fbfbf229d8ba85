/** A card that the player has. */
export interface CardRecord {
  id: string
  /** The level, from 1. */
  lv: number
  /** How many times the card is strengthened. */
  slv: number
}

/** All of the player's cards, by their ids. */
export const cards = new Map<string, CardRecord>()
