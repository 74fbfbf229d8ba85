interface Gains {
  id: number
  magic: string[]
  magicPars: string[]
}
declare module '../../config/tables' {
  interface Tables {
    /** What those have who gave most for the city, by their places. */
    JuanXianRankCfg: Gains
    /** What stays with donors who have given `gold` in all. */
    JuanXianRankAttrCfg: Gains & { gold: number }
  }
}

export type { Gains }
