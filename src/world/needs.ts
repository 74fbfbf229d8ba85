// What the world asks of the rooms above. Each slot bears the name of the class that fills it, each call the name
// of its operation. What the core asks of them already, as `selfControl.clearTarget`, is asked through its slots.
import type { Int3IdMsg, JuBaoResponse, LieMingBuilder } from '../../protocol/codec'
import { need } from '../engine/needs'
import type { CritterBase } from './CritterBase'

// ---- combat ----

/** The player's controller. */
export const selfControl = need('combat', {
  /** Makes the entity the player's target, as a tap on it does. */
  doCritterClick: (_critter: CritterBase): void => {},
})

// ---- hud ----

export const redPointManager = need('hud', { checkSMBaoJian: (): void => {} })

// ---- growth and looks ----

export const wingAndFaBaoManager = need('character', {
  /** The model of a look: kind 1 is a tier, 2 a skin. */
  getCfgHuanHuaRes: (_kind: number, _id: number, _isWing: boolean): number => 0,
  /** Sets the bonds of the player's record, those that are not there yet too. */
  intWingFettersList: (_bonds: Int3IdMsg[]): void => {},
  intFabaoFettersList: (_bonds: Int3IdMsg[]): void => {},
})
export const lieMingManager = need('cultivation', {
  setPlayerLeiMingDate: (_destiny: LieMingBuilder | null): void => {},
})
export const juBaoPenManager = need('shop', { setJubaoData: (_bowl: JuBaoResponse | null): void => {} })
