// The rows of advancing (进阶), which turns a worn piece into a better one.
import type { Row } from '../../config/tables'
import type { Conditioned } from '../compose/rules'

declare module '../../config/tables' {
  interface Tables {
    JinJieCfg: Conditioned & {
      /** The container and the slot in which the piece is worn. */
      weidu: number
      place: number
      index: number
      /** The name of the slot. */
      tabName: string
      /** The pieces and the material that it costs, each written as "id,count". */
      needEquips: string
      needItems: string
      money: number
      /** The price in divine stones, for rows that cost no money. */
      consumeItem?: number
      taregtEquip: string
      /** The chance of success, from 0 to 1. */
      success: number
    }
  }
}

export type AdvanceRow = Row<'JinJieCfg'>
