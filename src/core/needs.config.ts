// What the player's settings and the table queries ask of the rooms above. Each slot bears the name of the class
// that fills it, each call the name of its operation.
import { need } from '../engine/needs'

/** The columns of an item's row that decide about its drops. */
export interface DropRow {
  readonly itemId?: string | number
  readonly classify?: string | number
}

export const mapManager = need('world', {
  /** The current map lets the player choose to pick up only what is theirs. */
  mapCheckSelfPick: (): boolean => true,
})

export const pickManager = need('combat', {
  /** Works out anew which drops on the ground are wanted. */
  refreshDropItems: (): void => {},
})

export const itemManager = need('items', {
  getCfgById: (_id: string | number): DropRow | undefined => undefined,
  /** Uses the experience items in the bag that may be used by themselves. */
  checkAutoUseExp: (): void => {},
  /** The level of the piece worn in that slot of the spirit treasures, nothing while it is empty. */
  lingBaoLv: (_slot: string): number | undefined => undefined,
})

export const hbManager = need('forging', {
  /** The item can be handed in for a red packet. */
  checkIsHBEquip: (_id: string | number): boolean => false,
})
