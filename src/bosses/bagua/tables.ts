// The rows about dens: maps that belong to a few bosses.
import type { Conditions } from '../tables'

/** A group of dens: a tab of the page. */
export interface BossShowTabRow {
  id: string
  /** The `tabType` of its dens in `XiyouBossShowCfg`. */
  subType: number
  subName: string
  /** What a player needs to see it: the day of the server, then his level. */
  checkShowjzboss?: Conditions
}

declare module '../../config/tables' {
  interface Tables {
    BossShowTabCfg: BossShowTabRow
  }
}
declare module '../tables' {
  interface XiyouBossShowRow {
    /** The map of a den. */
    jinru?: string
  }
}
declare module '../../world/tables' {
  interface MapPublicRow {
    /** The price of entering the map: item and count, such as "261181,3". */
    intoCostMagicAttr?: string[]
    intoCostMagicAttrPars?: string[]
  }
}
