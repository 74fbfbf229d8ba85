import type { Param } from '../../config/tables'

declare module '../../config/tables' {
  interface Tables {
    /** The slot of a constellation's piece, and the number of stars that opens it. */
    XingXiuOpenCfg: {
      type: number
      place: number
      lv: number
      /** The constellation that must be complete before. */
      lasttype?: number
    }
    /** The attributes of a constellation with `lv` stars, and the energy that the next star costs. */
    XingXiuUpLvCfg: { type: number; lv: number; starValue: number; magic: string[]; magicPars: string[] }
    /** The set bonus of a constellation's four pieces. */
    XingXiuSuitCfg: {
      type: number
      lv: number
      suitname: string
      equips: string[]
      magic: string[]
      magicPars: string[]
    }
    /** The price of recasting the piece in a slot, and how many guarding stones protect it. */
    XingXiuChongZhuCfg: { place: number; needGold: number; items: number }
    /** The price of identifying a dusty piece. */
    XingXiuJdCfg: { itemId: string; needMoney: number }
    XingXiuConstCfg: Param
  }
}
