import type { Param } from '../config/tables'

declare module '../items/tables' {
  interface ItemRow {
    /** The text of the force that comes with it: a row of `FakeSkillCfg`. */
    tipsskill?: string
  }
}

declare module '../ui/tables' {
  interface ShopGoods {
    /** 1 is shown on its page of the shop; others are sold elsewhere. */
    isShow?: number
    /** Its place on the page. */
    index?: number
    /** The lives that it takes to see it, or its `showDay`; with 1 behind them it takes both. */
    showzslv?: [lives: number, both?: number]
    /** The offer of hidden weapons without which nobody sees it. */
    anqiGiftId?: string
    /** The lowest level that can buy it. */
    buylv?: number
    /** Instead of `personLimitMaxCount`, a daily count that grows with the player: "50:18,120:30" for 30 from level 120 on. */
    levelLimitCount?: string
    /** How many the dialog proposes. */
    defaultCount?: number
    /** What it cost before; 0 or none isn't shown. */
    oldPrice?: number
    /** A picture in its corner, such as "shop_8zhe". */
    iconType?: string
  }
}

/** What the treasure bowl gives for one claim. Those of a day come one after the other. */
export interface BowlRow {
  id: number
  /** Charms, for the plain bowl and for the upgraded one. */
  currencyCount: number
  upgradeCount: number
  /** The first ones are free: the seconds that one waits for them, and the level that they take. */
  wait?: number
  level?: number
  /** The others take this many cents of real money on the same day, and the server's day. */
  realRechargeMoney: number
  openDay: number
}

/** An offer of the supreme mall. */
export interface MallRow {
  /** The merge after which it is offered. */
  heFuCount: number
  /** What it gives, and the name under which it is bought. */
  itemId: string
  count: number
  /** What it takes. */
  costItemId: string
  costCount: number
  /** How often a day, or ever; -1 without that limit. An offer has one of them at most. */
  everyCount: number
  liftCount: number
  openDay: number
  /** The lives that it takes to see it. */
  zsLv: number
  sort: number
}

declare module '../config/tables' {
  interface Tables {
    HefuShangchengCfg: MallRow
    JubaopenCfg: BowlRow
    JubaopenConstCfg: Param
  }
}
