import type { LieMingBuilder } from '../../protocol/codec'
import { need } from '../engine/needs'
import type { Verdict } from '../items/offers/betterEquip'
import type { Item } from '../items/things/stock'

export const lieMingManager = need('cultivation', {
  lieMingCompareSelfEquip: (_piece: Item | string): Verdict => false,
  // what the menus of its bags do
  pickup: (_piece: Item): void => {},
  engulfEquip: (_piece: Item, _container: number): void => {},
  minggeEngulfEquip: (_piece: Item, _container: number): void => {},
  lockEquip: (_piece: Item): void => {},
  unlockEquip: (_piece: Item): void => {},
  setPlayerLeiMingDate: (_destiny: LieMingBuilder | null): void => {},
  /** Crystals and experience, as `_chip` and `_exp` of the player's destiny. */
  setData: (_field: '_chip' | '_exp', _value: number): void => {},
})
