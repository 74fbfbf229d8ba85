// Calls that the room `forging` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { Item } from '../items/things/stock'

/** Red packets (红包) with money, for which players exchange the gear of bosses. */
export const hbManager = need('forging', {
  /** Whether an item can be exchanged for a red packet. */
  checkIsHBEquip: (_id: string | number): boolean => false,
  /** Whether the player can claim a red packet for a single piece now: for one in the bag, or a second time. */
  checkDanJianRed: (): boolean => false,
  /** Whether one of these pieces, which are listed by their ids, can be exchanged for a red packet. */
  isHBEquip: (_pieces: ReadonlyMap<string, Item>): boolean => false,
  /** Whether the player has the right to claim red packets twice. */
  checkDoubleRight: (): boolean => false,
  /** The seconds for which that right is still offered; 0 or less if it isn't. */
  getHBDoubleRightLeftTime: (): number => 0,
})
