/** A step of the ladder of gifts, under its number. */
export interface GiftStep {
  /** What must have been paid in all, in cents. */
  needRmb: number
}

/** An offer of hidden weapons. */
export interface WeaponOffer {
  id: string
  /** Minutes until it shows, and until it ends. */
  time: number
  time1: number
}

declare module '../config/tables' {
  interface Tables {
    ChaoZhiCfg: GiftStep
    AnQiFuLiCfg: WeaponOffer
  }
}
