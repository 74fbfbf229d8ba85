// Calls that the room `character` fills in; see `src/engine/needs.ts`.
import type { BondLevel } from '../../protocol/codec'
import { need } from '../engine/needs'

export const wingAndFaBaoManager = need('character', {
  /** Sets the bonds of the player's record, those that are not there yet too. */
  intWingFettersList: (_bonds: BondLevel[]): void => {},
  /** The same for the fabao. */
  intFabaoFettersList: (_bonds: BondLevel[]): void => {},
})
