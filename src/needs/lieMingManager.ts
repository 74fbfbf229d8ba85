// Calls that the room `cultivation` fills in; see `src/engine/needs.ts`.
import type { LieMingBuilder } from '../../protocol/codec'
import { need } from '../engine/needs'
import type { Verdict } from '../items/offers/betterEquip'
import type { LieMingUpgradeRow } from '../items/tables'
import type { Item, ShownItem } from '../items/things/stock'

export const lieMingManager = need('cultivation', {
  /** Whether it is better than what is worn in its place. */
  lieMingCompareSelfEquip: (_piece: Item | string): Verdict => false,
  /** Only one of each type is worn. */
  getEquipType: (_piece: ShownItem): number | string | undefined => undefined,
  /** The row of its level. */
  getLieMingCfgByItem: (_piece: ShownItem): LieMingUpgradeRow | undefined => undefined,
  // what the menus of its bags do
  /** Takes it into the bag. */
  pickup: (_piece: Item): void => {},
  /** Feeds it to a piece that is worn. */
  engulfEquip: (_piece: Item, _container: number): void => {},
  /** The same for destinies. */
  minggeEngulfEquip: (_piece: Item, _container: number): void => {},
  /** Keeps it from being fed. */
  lockEquip: (_piece: Item): void => {},
  /** Lets it be fed again. */
  unlockEquip: (_piece: Item): void => {},
  /** All that the player has of it. */
  setPlayerLeiMingDate: (_destiny: LieMingBuilder | null): void => {},
  /** Crystals and experience, as `_chip` and `_exp` of the player's destiny. */
  setData: (_field: '_chip' | '_exp', _value: number): void => {},
})
