// What notices, floating numbers, tips, pop-ups and cost rows ask of the rooms above. Each slot bears the name of
// the class that fills it, each call the name of its operation.
import type { MsgType } from '../config/enums'
import type { Node } from '../engine/Node'
import { need } from '../engine/needs'

type Id = string | number

// ---- world ----

export const mapScene = need('world', {
  /** What lies over all figures of the map, in map pixels. */
  topNode: (): Node | null => null,
})

// ---- combat ----

/** One attribute, written for the player's job. */
export interface AttrLine {
  name: string
  value: string
  /** What the next level adds. */
  change?: string | undefined
  /** The attribute's own colour, if it has one. */
  sysColor?: string | undefined
}
export type Magics = readonly Id[] | null | undefined

export const magicManager = need('combat', {
  getCompareMagicAttr: (
    _magics: Magics,
    _pars: readonly unknown[] | null | undefined,
    _nextMagics?: Magics,
    _nextPars?: readonly unknown[] | null,
  ): AttrLine[] => [],
  getMagicNameById: (id: string, _job: number): string => id,
  /** Until attributes have names, none is shown. */
  isShowMagicId: (_id: string): boolean => false,
})

// ---- items ----

declare module './needs' {
  interface ItemRow {
    name?: string
    desc?: string
    /** 0 to 7. */
    quality?: number
    typeMain?: number
    typeTwo?: number
    /** What using it does, as "M_AddTitle". */
    useAttr?: readonly string[]
  }
}

export const itemManager = need('items', {
  /** How many of them lie in the bag. */
  getAllItemCountById: (_id: Id): number => 0,
  /** Counts the filled slots of the bag anew. */
  getItemCountByIndex: (): number => 0,
  /** The address of the item's picture. */
  getItemIcon: (_id: Id): string => '',
  /** Uses the first one in the bag, or tells why not. */
  useItemById: (_id: Id): void => {},
})
export const storageView = need('items', {
  /** The storage is in sight, and a tap there moves an item at once. */
  toggleQuick: (): boolean => false,
})

// ---- activities, shop, social ----

export const activeManager = need('activities', { activeOpenByCfg: (_activityId: Id): boolean => false })
export const shopManager = need('shop', {
  /** What may still be bought: by the player today, by all, and ever. */
  setShopData: (_shopId: string, _person: number, _server: number, _life: number, _tell: boolean): void => {},
})
export const chatManager = need('social', {
  addChatMsg: (_line: {
    text: string
    /** The same without the link. */
    text1: string
    pos: readonly MsgType[]
    type: number
    id: string
  }): void => {},
})
export const familyStorePanel = need('social', {
  /** The guild's store is in sight, and a tap there moves an item at once. */
  quickOper: (): boolean => false,
})
