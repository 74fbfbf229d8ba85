// The design tables of guilds.
import type { Param } from '../../config/tables'

/** The names and values of attributes. */
export interface Bonus {
  magicAttrs?: readonly string[]
  magicAttrsPars?: readonly string[]
}

/** How many members a guild of a level can have, and how far they can learn its skills. */
interface FamilyRow {
  id: number
  /** The largest number of members. */
  maxCount: number
  /** The highest step of skills for the members. */
  skilllv: number
}
/** A level of the guild, with the attributes that it gives the members. */
interface FamilyUpLvRow extends Bonus {
  id: number
  maxCount: number
  /** The price of the next level, from the guild's funds. */
  cost?: number
}
interface FamilyPositionRow {
  id: number
  name: string
  /** The requests that its holder may send. */
  list: readonly string[]
}
export interface FamilyDonationRow {
  /** A `COST_MONEY_TYPE`. */
  kind: number
  /** The price of one donation. */
  count: number
  /** The contribution points for the donor. The guild's funds get twice as much. */
  contribute: number
  /** How many donations are possible per day. */
  everyCount: number
}
export interface FamilyActiveRow {
  id: string
  name: string
  desc?: string
  /** The guild level that opens the activity. */
  lv?: number
  /** A picture of the icon set. Activities without one are announced for later. */
  icon?: string
  /** The command of its button, for `CmdUtils`. */
  cmd?: readonly (string | number)[]
}
export interface FamilySkillRow extends Bonus {
  id: string
  lv: number
  name: string
  icon: string
  /** The guild level that the next step needs. */
  needLv: number
  /** The price of the next step in contribution points. */
  costContribute: number
  /** The highest step of the skill. */
  maxLv: number
}
export interface FamilyShopRow {
  itemId: string
  /** How many pieces a purchase gives. */
  count: number
  /** The guild level that unlocks it. */
  needLv: number
  /** How often a member can buy it on a day. */
  everyCount?: number
  /** How often a member can buy it in his life. */
  liftCount?: number
  /** "3:8.5" is 8.5 tenths of the price for guilds of level 3. */
  discount?: readonly string[]
  /** The price in contribution points. */
  money: number
}

declare module '../../config/tables' {
  interface Tables {
    FamilyCfg: FamilyRow
    FamilyUpLvCfg: FamilyUpLvRow
    FamilyPositionCfg: FamilyPositionRow
    FamilyJuanxianCfg: FamilyDonationRow
    FamilyActiveCfg: FamilyActiveRow
    FamilyConstCfg: Param
    FamilySkillCfg: FamilySkillRow
    FamilyShopCfg: FamilyShopRow
  }
}

declare module '../../items/tables' {
  interface EquipRow {
    /** The points for donating the piece to the guild's store, which accepts no gear without them. */
    equipmentdonation?: number
    /** The price in points for taking the piece out of the store. */
    equipmentacquisition?: number
  }
}
