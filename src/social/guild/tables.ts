// The rows of the design tables that guilds are made of.
import type { Param } from '../../config/tables'

/** An attribute bonus, by the names and values that gear has. */
export interface Bonus {
  magicAttrs?: readonly string[]
  magicAttrsPars?: readonly string[]
}

/** What a guild has on a level. */
interface FamilyRow {
  id: number
  /** Members at most. */
  maxCount: number
  /** How far its members can learn their guild skills. */
  skilllv: number
}
interface FamilyUpLvRow extends Bonus {
  id: number
  maxCount: number
  /** What the next level takes of the guild's funds. */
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
  /** What the giver gets; the guild's funds get twice as much. */
  contribute: number
  /** Donations a day. */
  everyCount: number
}
export interface FamilyActiveRow {
  id: string
  name: string
  desc?: string
  /** The guild's level from which on it is open. */
  lv?: number
  /** Without one it is still to come. */
  icon?: string
  cmd?: readonly (string | number)[]
}
export interface FamilySkillRow extends Bonus {
  id: string
  lv: number
  name: string
  icon: string
  /** The guild's level that learning the next step takes. */
  needLv: number
  costContribute: number
  maxLv: number
}
export interface FamilyShopRow {
  itemId: string
  count: number
  needLv: number
  everyCount?: number
  liftCount?: number
  /** "3:8.5" is 8.5 tenths of the price for guilds of level 3. */
  discount?: readonly string[]
  /** In contribution. */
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
    /** What it brings when given to the guild's store, which takes nothing else, and what it costs there. */
    equipmentdonation?: number
    equipmentacquisition?: number
  }
}
