import type { ItemBuilder } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { ItemIndex } from './ItemConst'

/** A stack of items in one slot. */
export type Item = ItemBuilder
/** An item to show: one of the player's, or only an id with a count. */
export type ShownItem = { id: string | number; count?: number | undefined } & Partial<
  Omit<Item, 'id' | 'count'>
>
export type Slots = (Item | null)[]

/** More slots than any container has. A higher number in a message is an error, and would make the lists endless. */
const SLOT_LIMIT = 10_000
const isContainer = (container: number): boolean => container >= 0 && container < ItemIndex.Max

/** The client's copy of the player's items. Only messages of the server change it. */
class Stock {
  /** The slots of each container; undefined for one that hasn't arrived yet. */
  itemsInfo: (Slots | undefined)[] = Array(ItemIndex.Max).fill(undefined)
  /** The number of filled slots of the bag. */
  bagItemNums = 0
  /** Today's uses of items, by their `typeTwo`. */
  itemTypeUseCount: Record<number, number> = {}
  /** Uses of an item by its id: all of them if `foreverTimes` limits them, else today's. */
  itemUseCountMap: Record<string, number> = {}

  clear(): void {
    Object.assign(this, new Stock())
  }

  /** Empties a container before the server's full list is entered. */
  open(container: number): void {
    if (!isContainer(container)) return
    this.itemsInfo[container] = Array(getCountByIndexX(container)).fill(null)
    if (container === ItemIndex.packge) this.bagItemNums = 0
  }

  put(container: number, slot: number, item: Item | null): void {
    if (!isContainer(container) || !(slot >= 0 && slot < SLOT_LIMIT)) return
    const slots = (this.itemsInfo[container] ??= [])
    if (container === ItemIndex.packge) this.bagItemNums += Number(!!item) - Number(!!slots[slot])
    // fills gaps, since callers go through all slots
    while (slots.length < slot) slots.push(null)
    slots[slot] = item
  }
}

export const stock = new Stock()

// ---- the size of containers ----

const global = (key: string): number => DataManager.getGlobalInt(key) || 0
/** The size at the beginning and what the player has gained, within `SLOT_LIMIT`: the gain comes from a message. */
const sizeOf = (initialKey: string, gained: number): number =>
  Math.min(Math.max(0, global(initialKey) + gained), SLOT_LIMIT)

/** The slots that the player's bag has now. */
export const getBagMaxCount = (): number => sizeOf('bagInit', GameAPI.me.packExpand)
/** The slots of the largest bag. */
export const getBagMaxCount_Top = (): number => global('bagMax')
/** The slots that the player's storage has now. */
export const getStorageMax = (): number => sizeOf('storageInit', GameAPI.me.storeExpand)
/** The slots of the largest storage. */
export const getStorageMaxCount_Top = (): number => global('storageMax')
/** The slots on a page of the storage. */
export const getstorePageNums = (): number => global('storePageNums')
/** The free slots of the bag. */
export const getLeftBagNum = (): number => getBagMaxCount() - stock.bagItemNums

/** The slots with which a container starts; 0 for those that grow as items arrive. */
export function getCountByIndexX(container: number): number {
  // the ten ordinary pieces
  if (container === ItemIndex.equip) return 10
  if (container === ItemIndex.packge) return getBagMaxCount()
  return container === ItemIndex.storage ? getStorageMax() : 0
}

/** Makes the client's list of the storage as long as the storage is now, usually after the player has gained slots. */
export function expandStorage(): void {
  const slots = (stock.itemsInfo[ItemIndex.storage] ??= [])
  slots.length = Math.min(slots.length, getStorageMax())
  while (slots.length < getStorageMax()) slots.push(null)
}
