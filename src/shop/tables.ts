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
    /** How many the dialog proposes. */
    defaultCount?: number
    /** What it cost before; 0 or none isn't shown. */
    oldPrice?: number
    /** A picture in its corner, such as "shop_8zhe". */
    iconType?: string
  }
}

export {}
