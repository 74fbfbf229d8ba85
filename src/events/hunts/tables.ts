import type { Param } from '../../config/tables'

/** An item in the fated box. */
export interface BoxPrizeRow {
  /** The id of the activity, and the days of the server on which the box has the item: "1-7". */
  kaiFuActivityId: string
  openDay: string
  itemId: string
  /** The number of pieces in a full box. */
  itemCount: number
  /** Its slot on the page, from 1. */
  paixu: number
}

declare module '../../config/tables' {
  interface Tables {
    /** The constants by their `key`. */
    TianMingBaoXiaConstCfg: Param & { key: string }
    TianMingBaoXiaRewardCfg: BoxPrizeRow
    TianDiBaoZangConstCfg: Param
  }
}
