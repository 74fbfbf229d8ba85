// The design tables that notices and pop-ups use.
import type { MsgType } from '../config/enums'

/** A broadcast to players. */
export interface TvMsg {
  /** The text, with the placeholders p{0}, p{1} and so on. */
  msg: string
  /** The lowest level at which players see it. */
  lv?: number
  /** The places on the screen where it is shown. */
  pos?: MsgType[]
  /** A link after the text in the chat, and the command that it runs. "maplink" leads to the place in the message. */
  exlink?: string
  exlinkPar?: string
  /** The time in ms after which it is shown. */
  delay?: number
  /** The channel of the chat in which it appears. */
  channel?: number
}

/** A way to obtain an item: its name, the caption of its button, and the command that the button runs. */
export type GetWay = [texts: [way: string, button?: string], command?: readonly unknown[]]

/** The ways to obtain an item. */
export interface Help {
  id: string
  /** The item. */
  showId: string | number
  /** The range of levels in which the help is offered. */
  minLv: number
  maxLv: number
  /** The row of `ShopCfg` that sells the item. */
  shopId?: string | number
  /** The first way to get it: its name and the caption of its button, and the command that the button runs. */
  getWay1?: GetWay
  getWay2?: GetWay
  getWay3?: GetWay
  desc?: string
}

/** An item that a shop sells in packs. */
export interface ShopGoods {
  shopId: string | number
  itemId: string | number
  /** The pieces in a pack. */
  itemCount: number
  /** A `COST_MONEY_TYPE`. */
  moneyType: number
  /** The price of a pack. */
  currPrice: number
  /** The price while an activity is open. */
  activityDiscount?: [activityId: string | number, price: number]
  /** The most packs in one purchase. */
  maxBuyCount?: number
  /** The day from which on it is shown. The server opens on day 1. */
  showDay?: number
  /** The day from which on it is sold. */
  buyDay?: number
  /** The page of the shop. 99 is for goods that are only sold elsewhere, such as in a question. */
  type?: number
  /** How often a player may buy it per day: a count, or counts by day such as "1:5,3:10". Below 0 there is no limit. */
  personLimitMaxCount?: number | string
  /** How often a player may buy it in all. */
  lifeMaxCount?: number
  /** How often all players together may buy it. */
  serverLimitMaxCount?: number
  /** The remaining purchases under the three limits, as the server last reported. */
  personLimitCount?: number
  lifeCount?: number
  serverLimitCount?: number
}

/** The function of a key, for the list in the settings. */
export interface QuickCode {
  id: string
  key: string
  desc: string
}

/** How an item is offered for quick use. */
export interface ItemUse {
  /** The most pieces that one press uses. -1 or nothing means the whole stack. */
  defaultUseCount?: number
  /** Seconds until the item is used automatically. */
  autoUse?: number
}

declare module '../config/tables' {
  interface Tables {
    ItemUseCfg: ItemUse
    QuickCodeCfg: QuickCode
    TvMsgCfg: TvMsg
    HelpCfg: Help
    ShopCfg: ShopGoods
  }
}
