import type { Param } from '../../config/tables'

declare module '../../config/tables' {
  interface Tables {
    /** A place for a thing of a constellation, and the stars that open it. */
    XingXiuOpenCfg: {
      type: number
      place: number
      lv: number
      /** The constellation that must shine with all its stars before. */
      lasttype?: number
    }
    /** What a constellation gives with `lv` stars, and the energy that the next one takes. */
    XingXiuUpLvCfg: { type: number; lv: number; starValue: number; magic: string[]; magicPars: string[] }
    /** What four things of a constellation give together. */
    XingXiuSuitCfg: {
      type: number
      lv: number
      suitname: string
      equips: string[]
      magic: string[]
      magicPars: string[]
    }
    /** What it costs to cast the thing at a place anew, and how many stones protect it. */
    XingXiuChongZhuCfg: { place: number; needGold: number; items: number }
    /** What it costs to see what a thing in dust is. */
    XingXiuJdCfg: { itemId: string; needMoney: number }
    XingXiuConstCfg: Param
  }
}
