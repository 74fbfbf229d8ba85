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
    /** What entering the map costs: `item`, or none if it is free. */
    intoCostMagicAttr?: string[]
    /** For `item`, the id and the count of the item, such as "261181,3". */
    intoCostMagicAttrPars?: string[]
  }
}
