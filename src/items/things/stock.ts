import type { ItemBuilder } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { ItemIndex } from './ItemConst'

/** A stack in one slot. */
export type Item = ItemBuilder
/** A record that a player owns, or an id with a count. */
export type ShownItem = { id: string | number; count?: number | undefined } & Partial<
  Omit<Item, 'id' | 'count'>
>
export type Slots = (Item | null)[]

/** More than any container has: what a message says beyond it is damaged, and would make lists without an end. */
const MOST_SLOTS = 10_000
const isContainer = (container: number): boolean => container >= 0 && container < ItemIndex.Max

/** The client's mirror of what the player owns. Only the server's messages change it. */
class Stock {
  /** By container; nothing for one that hasn't come yet. */
  itemsInfo: (Slots | undefined)[] = Array(ItemIndex.Max).fill(undefined)
  /** Filled slots of the bag. */
  bagItemNums = 0
  /** Uses today of all items of a `typeTwo`. */
  itemTypeUseCount: Record<number, number> = {}
  /** Uses of an item: ever where that is limited, else today. */
  itemUseCountMap: Record<string, number> = {}

  clear(): void {
    Object.assign(this, new Stock())
  }

  /** A fresh container, as the full load brings it. */
  open(container: number): void {
    if (!isContainer(container)) return
    this.itemsInfo[container] = Array(getCountByIndexX(container)).fill(null)
    if (container === ItemIndex.packge) this.bagItemNums = 0
  }

  put(container: number, slot: number, item: Item | null): void {
    if (!isContainer(container) || !(slot >= 0 && slot < MOST_SLOTS)) return
    const slots = (this.itemsInfo[container] ??= [])
    if (container === ItemIndex.packge) this.bagItemNums += Number(!!item) - Number(!!slots[slot])
    // no holes: lists walk over all slots
    while (slots.length < slot) slots.push(null)
    slots[slot] = item
  }
}

export const stock = new Stock()

// ---- how much there is room for ----

const global = (key: string): number => DataManager.getGlobalInt(key) || 0
/** What the player has gained is the server's word too. */
const room = (first: string, gained: number): number =>
  Math.min(Math.max(0, global(first) + gained), MOST_SLOTS)

export const getBagMaxCount = (): number => room('bagInit', GameAPI.me.packExpand)
export const getBagMaxCount_Top = (): number => global('bagMax')
export const getStorageMax = (): number => room('storageInit', GameAPI.me.storeExpand)
export const getStorageMaxCount_Top = (): number => global('storageMax')
export const getstorePageNums = (): number => global('storePageNums')
export const getLeftBagNum = (): number => getBagMaxCount() - stock.bagItemNums

/** The slots that a container starts with; those without a number grow. */
export function getCountByIndexX(container: number): number {
  if (container === ItemIndex.equip) return 10
  if (container === ItemIndex.packge) return getBagMaxCount()
  return container === ItemIndex.storage ? getStorageMax() : 0
}

/** The storage has gained room. */
export function expandStorage(): void {
  const slots = (stock.itemsInfo[ItemIndex.storage] ??= [])
  slots.length = Math.min(slots.length, getStorageMax())
  while (slots.length < getStorageMax()) slots.push(null)
}
