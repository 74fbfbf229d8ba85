// What can be taken apart.
import type { Row } from '../../config/tables'

declare module '../../items/tips/stateText' {
  /** `item` is what one piece yields. */
  interface DecomposeRow {
    id: string
    /** Its category; 8 is for divine pieces, of which each is one of a kind. */
    type?: number
    isShow?: 0 | 1
    /** Its tab, and its place there. */
    sortIndex?: number
    typeName?: string
    index?: number
    /** From which day, rebirth and level on, and up to which. */
    openday?: number
    openZsLv?: number
    openlv?: number
    closeZsLv?: number
    closelv?: number
    /** The kind by which the player has it taken apart by itself; none: never. */
    autoType?: number
  }
}
declare module '../../config/tables' {
  interface Tables {
    /** The kinds that can be taken apart by themselves. */
    AutoDecomposeCfg: { autoType: number; autoTypeName: string }
  }
}

export type DecomposeRow = Row<'DecomposeCfg'>

/** Divine pieces. */
export const DIVINE = 8
/** What everybody wears. */
export const GEAR = 20
