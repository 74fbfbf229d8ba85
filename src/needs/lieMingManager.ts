// Calls that the room `cultivation` fills in; see `src/engine/needs.ts`.
import type { LieMingBuilder } from '../../protocol/codec'
import { need } from '../engine/needs'
import type { Verdict } from '../items/offers/betterEquip'
import type { LieMingUpgradeRow } from '../items/tables'
import type { Item, ShownItem } from '../items/things/stock'

/** Destinies (猎命): pieces that are worn, fed and levelled. */
export const lieMingManager = need('cultivation', {
  /** Whether a piece is better than the one that is worn in its place. */
  lieMingCompareSelfEquip: (_piece: Item | string): Verdict => false,
  /** The type of a piece. Only one of each type can be worn. */
  getEquipType: (_piece: ShownItem): number | string | undefined => undefined,
  /** The row of a piece's level. */
  getLieMingCfgByItem: (_piece: ShownItem): LieMingUpgradeRow | undefined => undefined,

  // ---- the menu of a piece ----

  /** Takes a piece into the bag. */
  pickup: (_piece: Item): void => {},
  /** Feeds a piece to one that is worn. */
  engulfEquip: (_piece: Item, _container: number): void => {},
  /** Feeds a piece in the bag of destinies. */
  minggeEngulfEquip: (_piece: Item, _container: number): void => {},
  /** Protects a piece from being fed to another one. */
  lockEquip: (_piece: Item): void => {},
  /** Ends that protection. */
  unlockEquip: (_piece: Item): void => {},

  // ---- the player's data ----

  /** Stores the player's destinies from the login. */
  setPlayerLeiMingDate: (_destiny: LieMingBuilder | null): void => {},
})
