import { need } from '../engine/needs'

/** The stones that take the player away. They see whether the map allows it, then use the item. */
export const aiManager = need('combat', {
  transferByRandom: (use?: () => void): void => use?.(),
  transfer2Home: (use?: () => void): void => use?.(),
})
