import type { Param } from '../config/tables'

declare module '../items/tables' {
  interface ItemRow {
    /** The text of the skill that comes with the item: a row of `FakeSkillCfg`. */
    tipsskill?: string
  }
}

declare module '../ui/tables' {
  interface ShopGoods {
    /** 1: the item is on its page of the shop. Others are sold elsewhere. */
    isShow?: number
    /** The position on the page. */
    index?: number
    /**
     * The rebirths from which on players see it, or else from its `showDay` on; with a second value of 1 both are
     * needed.
     */
    showzslv?: [rebirths: number, needsBoth?: number]
    /** The offer of hidden weapons that a player must have to see it. */
    anqiGiftId?: string
    /** The lowest level of players who can buy it. */
    buylv?: number
    /**
     * A daily limit that grows with the player's level, in place of `personLimitMaxCount`: "50:18,120:30" stands for 30
     * from level 120 on.
     */
    levelLimitCount?: string
    /** The number up to which the dialog's stepper goes at least, even if the player has less money. */
    defaultCount?: number
    /** The former price, shown for comparison unless it is 0 or missing. */
    oldPrice?: number
    /** The picture in the corner, such as "shop_8zhe". */
    iconType?: string
  }
}

/** A claim from the treasure bowl (聚宝盆). The rows are the claims of a day, in their order. */
export interface BowlRow {
  id: number
  /** The charms from the plain bowl, and from the upgraded one. */
  currencyCount: number
  upgradeCount: number
  /** For free claims: the seconds to wait before it, and the level that the player needs. */
  wait?: number
  level?: number
  /**
   * For further claims: the cents of real money that must be paid on the same day, and the day of the server from which
   * on they are possible.
   */
  realRechargeMoney: number
  openDay: number
}

/** An offer of the supreme mall (至尊商城). */
export interface MallRow {
  /** The number of the server's mergers after which it is offered. */
  heFuCount: number
  /** The item that is sold. Its id also names the offer. */
  itemId: string
  count: number
  /** The price. */
  costItemId: string
  costCount: number
  /** How many times a player can buy it a day; -1 for no limit. An offer has at most one of the two limits. */
  everyCount: number
  /** How many times a player can ever buy it; -1 for no limit. */
  liftCount: number
  /** The day of the server from which on it is offered. */
  openDay: number
  /** The rebirths that a player needs to see it. */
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
