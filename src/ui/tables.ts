// The design tables that notices and pop-ups read.
import type { MsgType } from '../config/enums'

/** A broadcast. */
export interface TvMsg {
  /** With placeholders p{0}, p{1}. */
  msg: string
  /** Players below this level don't see it. */
  lv?: number
  pos?: MsgType[]
  /** A link after the text, in the chat, and the command that it runs; "maplink" leads to the place that is told. */
  exlink?: string
  exlinkPar?: string
  /** In ms. */
  delay?: number
  channel?: number
}

/** A way to obtain an item: its name, the caption of the button, and the command that the button runs. */
export type GetWay = [texts: [way: string, button?: string], command?: unknown[]]

/** Where to get an item. */
export interface Help {
  id: string
  showId: string | number
  /** The levels at which the help is offered. */
  minLv: number
  maxLv: number
  /** The row of the shop that sells it. */
  shopId?: string | number
  getWay1?: GetWay
  getWay2?: GetWay
  getWay3?: GetWay
  desc?: string
}

export interface ShopGoods {
  shopId: string | number
  itemId: string | number
  itemCount: number
  /** A `COST_MONEY_TYPE`. */
  moneyType: number
  currPrice: number
  /** The price while that activity is open. */
  activityDiscount?: [activityId: string | number, price: number]
  /** The most that one purchase buys. */
  maxBuyCount?: number
  /** The first day after the server's opening on which it is shown, and on which it is sold. */
  showDay?: number
  buyDay?: number
  /** Its page of the shop; 99 is for what is bought only there. */
  type?: number
  /** A count, or counts by day as "1:5,3:10". Below 0 there is no limit. */
  personLimitMaxCount?: number | string
  lifeMaxCount?: number
  serverLimitMaxCount?: number
  /** What is left of the three, as the server last told. */
  personLimitCount?: number
  lifeCount?: number
  serverLimitCount?: number
}

/** What a key of the keyboard does. */
export interface QuickCode {
  id: string
  key: string
  desc: string
}

/** How an item is offered for quick use, by its id. */
export interface ItemUse {
  /** The most that one press uses; -1 or none for the whole stack. */
  defaultUseCount?: number
  /** Seconds until it uses itself. */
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
