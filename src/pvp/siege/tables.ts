/** The attributes that donors of the city gain. */
interface Gains {
  id: number
  magic: string[]
  magicPars: string[]
}
declare module '../../config/tables' {
  interface Tables {
    /** The gains of the first donors of a period, by place. */
    JuanXianRankCfg: Gains
    /** The gains of players who have donated `gold` charms in all. */
    JuanXianRankAttrCfg: Gains & { gold: number }
  }
}

export type { Gains }
