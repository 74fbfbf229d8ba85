// The rows of the gem tower.

/** The prices of a day's n-th roll in charms. */
export interface BaoShiTaRow {
  /** The number of the roll, from 1. */
  count: number
  /** The price of a usual roll; 0 if it is free. */
  money1: number
  /** The price of a golden roll, whose points the player chooses. */
  money2: number
}

/** The price of a day's n-th turn of the wheel, in charms. */
interface BaoShiTaZhuanPanRow {
  count: number
  money: number
}

declare module '../../config/tables' {
  interface Tables {
    BaoShiTaCfg: BaoShiTaRow
    BaoShiTaZhuanPanCfg: BaoShiTaZhuanPanRow
  }
}
declare module '../tables' {
  interface TJBossRow {
    /** The floor of a lord of the gem tower. */
    openLv?: number
  }
}
