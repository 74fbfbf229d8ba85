// The rows of advancing (进阶), which turns a worn piece into a better one.
import type { Row } from '../../config/tables'
import type { Conditioned } from '../compose/rules'

declare module '../../config/tables' {
  interface Tables {
    JinJieCfg: Conditioned & {
      /** The container in which the piece is worn: an `ItemIndex`. */
      weidu: number
      /** The slot in which the piece is worn. */
      place: number
      /** The position in the list of the slot's rows. */
      index: number
      /** The name of the slot. */
      tabName: string
      /** The pieces that it costs, as "id,count". The worn one counts, too. */
      needEquips: string
      /** The material that it costs, as "id,count". */
      needItems: string
      /** The coins that it costs. */
      money: number
      /** The price in divine stones, for rows that cost no money. */
      consumeItem?: number
      /** The better piece. */
      taregtEquip: string
      /** The chance of success, from 0 to 1. */
      success: number
    }
  }
}

export type AdvanceRow = Row<'JinJieCfg'>
