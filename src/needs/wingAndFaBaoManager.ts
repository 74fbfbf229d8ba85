// Calls that the room `character` fills in; see `src/engine/needs.ts`.
import type { BondLevel } from '../../protocol/codec'
import { need } from '../engine/needs'

/** The bonds between wings, and between fabao. */
export const wingAndFaBaoManager = need('character', {
  /** Stores the player's bonds between wings, including those that aren't formed yet. */
  intWingFettersList: (_bonds: BondLevel[]): void => {},
  /** Stores the player's bonds between fabao. */
  intFabaoFettersList: (_bonds: BondLevel[]): void => {},
})
