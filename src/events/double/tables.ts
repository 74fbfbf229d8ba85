import type { Param } from '../../config/tables'

export type Thing = [item: string, count: number]

/** What is in a sealed box; the boxes stand in the order of the rows. */
export interface SealedRow {
  id: number
  item: Thing
}
export interface FestivalExchangeRow {
  id: string
  /** Up to three. */
  costItem: Thing[]
  /** What it costs besides: 1 in ingots, else in charms. */
  moneyType?: number
  money?: number
  item: Thing
  /** How often. */
  count: number
}

declare module '../../config/tables' {
  interface Tables {
    SDFuLiCfg: SealedRow
    SDExchangeCfg: FestivalExchangeRow
    SDConstCfg: Param
  }
}
