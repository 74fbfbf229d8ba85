// The rows of decomposition (分解).

declare module '../../items/tips/stateText' {
  /** `item` holds the materials of one piece. */
  interface DecomposeRow {
    id: string
    /** The category; 8 stands for divine pieces, which are listed one by one. */
    type?: number
    isShow?: 0 | 1
    /** The position of the tab that lists the item. */
    sortIndex?: number
    /** The name of that tab. */
    typeName?: string
    /** The position in the tab's list. */
    index?: number
    /** The first day of the server on which the item can be decomposed. */
    openday?: number
    /** The fewest rebirths of players who can decompose it. */
    openZsLv?: number
    /** The lowest level of players who can decompose it. */
    openlv?: number
    /** The most rebirths of players who can decompose it. */
    closeZsLv?: number
    /** The highest level of players who can decompose it. */
    closelv?: number
    /** The switch that turns automatic decomposition on; without one the item is only decomposed by hand. */
    autoType?: number
  }
}
declare module '../../config/tables' {
  interface Tables {
    /** The switches for automatic decomposition. */
    AutoDecomposeCfg: { autoType: number; autoTypeName: string }
  }
}

export type { DecomposeRow } from '../../items/tips/stateText'

/** The category of divine pieces (神装). */
export const DIVINE = 8
/** The category of the ten ordinary pieces. */
export const GEAR = 20
