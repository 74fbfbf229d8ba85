// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/**
 * The stones that transport the player, if the map allows it. Until the room `combat` is there, they are used like other
 * items, by the function `use`.
 */
export const aiManager = need('combat', {
  /** Transports the player to a random place on the map. */
  transferByRandom: (use?: () => void): void => use?.(),
  /** Transports the player to the city. */
  transfer2Home: (use?: () => void): void => use?.(),
})
