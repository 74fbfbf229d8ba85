// What the offers of new items ask of the rooms above. Each slot bears the name of the class that fills it, each call
// the name of its operation.
import { need } from '../engine/needs'
import type { ItemRecord } from './needs'

type Id = string | number

declare module './needs' {
  interface ItemRow {
    itemId?: string | number
    /** Beside `useAttr`. */
    useAttrPars?: readonly (string | number)[]
    /** Of equipment: the container it is worn in, and the slot there. */
    otherIndex?: number
    putSpace?: number
  }
}

/** A stack in the bag. */
export interface OwnedItem extends ItemRecord {
  realId: string
  count: number
}

export const itemManager = need('items', {
  getItemName: (id: Id): string => String(id),
  /** Nothing once it has left the bag. */
  getItemInfoByRealId: (_realId: string): OwnedItem | undefined => undefined,
  /** The slots of the bag. */
  getItemsInfo: (): readonly (OwnedItem | null | undefined)[] => [],
  /** Better than what is worn in its place, and the player may wear it. */
  testBetterWearEquip: (_item: OwnedItem): boolean => false,
  checkIsRechargeRedBag: (_id: Id): boolean => false,
  useItem: (_item: OwnedItem, _count: number): void => {},
  /** So many stacks of red envelopes are about to be used, worth so much together: `rechargerRedBag_num`, `_count`. */
  expectRedBags: (_stacks: number, _worth: number): void => {},

  // the queue of offers
  showNext2UseItemOrEquip: (): void => {},
  clearPopList: (): void => {},
})
