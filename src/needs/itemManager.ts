// Calls that the room `items` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { ThingRow } from '../items/tables'

/** Containers are named by their `ItemIndex` member, or by the number that a design table holds. */
export type Container = number | 'equip' | 'doulihudun' | 'vereDiSSEquip'

/** What a cell may hold: the record of an item. */
export interface ItemRecord {
  id: string | number
  realId?: string
  currentIndexX?: number
  currentIndexY?: number
}
/** A stack in the bag. */
export interface OwnedItem extends ItemRecord {
  realId: string
  count: number
}

type Id = string | number

export const itemManager = need('items', {
  /** The row of an item or a piece of equipment. */
  getCfgById: (_id: Id): ThingRow | undefined => undefined,
  /** Uses the experience items in the bag that may be used by themselves. */
  checkAutoUseExp: (): void => {},
  /** It can be worn. */
  isEquipment: (_id: Id): boolean => false,
  /** Uses it, if the player has it and may; else tells why not. */
  try2UseItemById: (_id: string): void => {},
  /** The name in the colour of its quality, as a link to its tip if wanted. */
  getItemRichName: (id: string, _options?: { asLink?: boolean; byOwnership?: boolean }): string => id,
  /** The same for a divine piece that a player owns, always as a link. */
  getShenZhuangRichName: (id: string, _realId: string, _playerId: string): string => id,
  /** The config id of what lies in that slot; empty for an empty slot. */
  idInSlot: (_container: Container, _slot: number): string => '',
  /** The first such item of the bag. */
  getItemInfoById: (_id: string): { readonly lastTime?: string } | undefined => undefined,
  /** How many of them lie in the bag. */
  getAllItemCountById: (_id: Id): number => 0,
  /** How many more of it would be of use to the player: nobody sells him others. */
  needFor: (_id: Id): number => Number.POSITIVE_INFINITY,
  /** Counts the filled slots of the bag anew. */
  getItemCountByIndex: (): number => 0,
  /** The address of the item's picture. */
  getItemIcon: (_id: Id): string => '',
  /** Uses the first one in the bag, or tells why not. */
  useItemById: (_id: Id): void => {},
  /** The name, for the job of the player. */
  getItemName: (id: Id): string => String(id),
  /** Nothing once it has left the bag. */
  getItemInfoByRealId: (_realId: string): OwnedItem | undefined => undefined,
  /** The slots of the bag. */
  getItemsInfo: (): readonly (OwnedItem | null | undefined)[] => [],
  /** Better than what is worn in its place, and the player may wear it. */
  testBetterWearEquip: (_item: OwnedItem): boolean => false,
  /** It is an envelope with money in it. */
  checkIsRechargeRedBag: (_id: Id): boolean => false,
  /** Uses `_count` of the stack. */
  useItem: (_item: OwnedItem, _count: number): void => {},
  /** How many stacks of red envelopes are about to be used, and their worth together: `rechargerRedBag_num`, `_count`. */
  expectRedBags: (_stacks: number, _worth: number): void => {},
  // the queue of offers
  /** Offers the next one. */
  showNext2UseItemOrEquip: (): void => {},
  /** Forgets what was still to be offered. */
  clearPopList: (): void => {},
  /** Puts the piece on, in its own place. */
  putOnEquip: (_item: ItemRecord): void => {},
  /** Takes it off, into the bag. */
  takeOffEquip: (_item: ItemRecord): void => {},
  /** Moves the stack to a slot of a container. */
  movePosition: (_item: ItemRecord, _container: number, _slot: number): void => {},
  /** Asks the player, then throws the item away; in any case where the finger may have slipped. */
  dropDelete: (_item: ItemRecord, _how: { isSlip: boolean }): void => {},
  /** Items worn there show no mark that they are bound. */
  hidesBinding: (_container: number): boolean => false,
  /** The effect that stands for the item's icon; 0 for none. */
  getItemConfigEffecyById: (_id: string): number => 0,
  /** The colour of its quality. */
  getItemColor: (_id: Id): string => '',
  /** Offers what may be of use now: 1 after a new level, 2 on a new map. */
  checkItemUseByType: (_occasion: 1 | 2): void => {},
})
