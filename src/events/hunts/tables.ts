import type { Param } from '../../config/tables'

/** One kind of prize that a treasure box holds. */
export interface BoxPrizeRow {
  /** The hunt, and the days of the server on which it has it: "1-7". */
  kaiFuActivityId: string
  openDay: string
  itemId: string
  /** How many of it there are. */
  itemCount: number
  /** Its place on the board, from 1; the final prize stands at 0. */
  paixu: number
}

declare module '../../config/tables' {
  interface Tables {
    /** Each under its `key`. */
    TianMingBaoXiaConstCfg: Param & { key: string }
    TianMingBaoXiaRewardCfg: BoxPrizeRow
    TianDiBaoZangConstCfg: Param
  }
}
