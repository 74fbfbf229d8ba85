import type { BondLevel } from '../../protocol/codec'
import { need } from '../engine/needs'

export const wingAndFaBaoManager = need('character', {
  /** The model of a look: kind 1 is a tier, 2 a skin. */
  getCfgHuanHuaRes: (_kind: number, _id: number, _isWing: boolean): number => 0,
  /** Sets the bonds of the player's record, those that are not there yet too. */
  intWingFettersList: (_bonds: BondLevel[]): void => {},
  /** The same for the fabao. */
  intFabaoFettersList: (_bonds: BondLevel[]): void => {},
})
