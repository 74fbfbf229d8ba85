// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The stones that take the player away. They see whether the map allows it, then use the item. */
export const aiManager = need('combat', {
  /** To any place of the map. */
  transferByRandom: (use?: () => void): void => use?.(),
  /** To the city. */
  transfer2Home: (use?: () => void): void => use?.(),
})
