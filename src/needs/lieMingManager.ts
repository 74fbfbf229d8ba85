// Calls that the room `cultivation` fills in; see `src/engine/needs.ts`.
import type { LieMingBuilder } from '../../protocol/codec'
import { need } from '../engine/needs'
import type { Verdict } from '../items/offers/betterEquip'
import type { LieMingUpgradeRow } from '../items/tables'
import type { Item, ShownItem } from '../items/things/stock'

/** Destinies (猎命): pieces that the player hunts, wears, and levels with the experience of others. */
export const lieMingManager = need('cultivation', {
  /** Whether a piece is better than the one that is worn in its place. */
  lieMingCompareSelfEquip: (_piece: Item | string): Verdict => false,
  /** The type of a piece. Only one of each type can be worn. */
  getEquipType: (_piece: ShownItem): number | string | undefined => undefined,
  /** The row of a piece's level. */
  getLieMingCfgByItem: (_piece: ShownItem): LieMingUpgradeRow | undefined => undefined,

  // ---- the menu of a piece ----

  /** Moves a hunted piece into the bag. */
  pickup: (_piece: Item): void => {},
  /** Gives up a hunted piece for experience. */
  engulfEquip: (_piece: Item, _container: number): void => {},
  /** Gives up a piece of the bag for experience. */
  minggeEngulfEquip: (_piece: Item, _container: number): void => {},
  /** Locks a piece, so that it can't be given up. */
  lockEquip: (_piece: Item): void => {},
  /** Unlocks a piece. */
  unlockEquip: (_piece: Item): void => {},

  // ---- the player's data ----

  /** Stores the player's destinies from the login. */
  setPlayerLeiMingDate: (_destiny: LieMingBuilder | null): void => {},
})
