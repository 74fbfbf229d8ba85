// Calls that the room `forging` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { Item } from '../items/things/stock'

export const hbManager = need('forging', {
  /** The item can be handed in for a red packet. */
  checkIsHBEquip: (_id: string | number): boolean => false,
  /** A piece in the bag can be handed in for a red packet. */
  checkDanJianRed: (): boolean => false,
  /** Some of the pieces, by their ids, can be handed in for red packets. */
  isHBEquip: (_pieces: ReadonlyMap<string, Item>): boolean => false,
  /** The player has the right to hand everything in for twice as much. */
  checkDoubleRight: (): boolean => false,
  /** Seconds for which that right is still on offer; 0 when it isn't. */
  getHBDoubleRightLeftTime: (): number => 0,
})
