import type { Param } from '../../config/tables'

/** An item in the fated box. */
export interface BoxPrizeRow {
  /** The id of the activity. */
  kaiFuActivityId: string
  /** The days of the server on which the box has the item, such as "1-7". */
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
