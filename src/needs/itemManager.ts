// Calls that the room `items` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { ThingRow } from '../items/tables'

/** Containers are named by their `ItemIndex` member, or by the number that a design table holds. */
export type Container = number | 'equip' | 'doulihudun' | 'vereDiSSEquip'

/** An item in a slot. */
export interface ItemRecord {
  id: string | number
  /** The id of this stack alone. */
  realId?: string
  /** Its container. */
  currentIndexX?: number
  /** Its slot in the container. */
  currentIndexY?: number
}
/** A stack in the bag. */
export interface OwnedItem extends ItemRecord {
  realId: string
  count: number
}

type Id = string | number

/** Items, the bag, and offers to use them. */
export const itemManager = need('items', {
  /** The row of an item or a piece of equipment. */
  getCfgById: (_id: Id): ThingRow | undefined => undefined,
  /** Uses all experience pills in the bag. */
  checkAutoUseExp: (): void => {},
  /** Whether an item can be worn. */
  isEquipment: (_id: Id): boolean => false,
  /** Uses the first item of this id in the bag as the player asked for it, even one that teleports. */
  try2UseItemById: (_id: string): void => {},
  /**
   * The name in the colour of the item's quality, as a link to its tip if wanted. With `byOwnership` it is red if the bag
   * lacks the item.
   */
  getItemRichName: (id: string, _options?: { asLink?: boolean; byOwnership?: boolean }): string => id,
  /** The name of a divine piece of a player, always as a link. */
  getShenZhuangRichName: (id: string, _realId: string, _playerId: string): string => id,
  /** The id of the item in a slot; empty for an empty slot. */
  idInSlot: (_container: Container, _slot: number): string => '',
  /** The first item of this id in the bag. */
  getItemInfoById: (_id: string): { readonly lastTime?: string } | undefined => undefined,
  /** The number of these items in the bag. */
  getAllItemCountById: (_id: Id): number => 0,
  /** How many more of these items would be useful to the player. He isn't offered more. */
  needFor: (_id: Id): number => Number.POSITIVE_INFINITY,
  /** Counts the filled slots of the bag. */
  getItemCountByIndex: (): number => 0,
  /** The address of an item's picture. */
  getItemIcon: (_id: Id): string => '',
  /** Uses the first item of this id in the bag, or shows why that isn't possible. */
  useItemById: (_id: Id): void => {},
  /** The name of an item for the player's class. */
  getItemName: (id: Id): string => String(id),
  /** An item of the bag; undefined once it has left it. */
  getItemInfoByRealId: (_realId: string): OwnedItem | undefined => undefined,
  /** The slots of the bag. */
  getItemsInfo: (): readonly (OwnedItem | null | undefined)[] => [],
  /** Whether a piece is better than the one that is worn in its place, and the player may wear it. */
  testBetterWearEquip: (_item: OwnedItem): boolean => false,
  /** Whether an item is a red packet that counts as a recharge. */
  checkIsRechargeRedBag: (_id: Id): boolean => false,
  /** Uses `_count` items of a stack. */
  useItem: (_item: OwnedItem, _count: number): void => {},
  /** Announces the use of such red packets: the number of stacks, and their total worth. */
  expectRedBags: (_stacks: number, _worth: number): void => {},

  // ---- the queue of offers to use or wear an item ----

  /** Shows the next offer. */
  showNext2UseItemOrEquip: (): void => {},
  /** Offers items that are useful now: 1 after a new level, 2 on a new map. */
  checkItemUseByType: (_occasion: 1 | 2): void => {},
  /** Clears the queue. */
  clearPopList: (): void => {},

  // ---- moving items ----

  /** Puts on a piece. */
  putOnEquip: (_item: ItemRecord): void => {},
  /** Takes off a piece and puts it into the bag. */
  takeOffEquip: (_item: ItemRecord): void => {},
  /** Moves a stack to a slot of a container. */
  movePosition: (_item: ItemRecord, _container: number, _slot: number): void => {},
  /**
   * Throws an item away, after a question if it is bound, rare or equipment. With `isSlip` there is always a question,
   * since the player may have slipped.
   */
  dropDelete: (_item: ItemRecord, _how: { isSlip: boolean }): void => {},

  // ---- display ----

  /** Whether items in this container don't show that they are bound. */
  hidesBinding: (_container: number): boolean => false,
  /** The effect that replaces an item's icon; 0 if there is none. */
  getItemConfigEffecyById: (_id: string): number => 0,
  /** The colour of an item's quality. */
  getItemColor: (_id: Id): string => '',
})
