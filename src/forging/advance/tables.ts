// Worn pieces that become better ones.
import type { Row } from '../../config/tables'
import type { Conditioned } from '../compose/rules'

declare module '../../config/tables' {
  interface Tables {
    JinJieCfg: Conditioned & {
      /** Where the piece is worn. */
      weidu: number
      place: number
      index: number
      /** What the place is called. */
      tabName: string
      /** "id,count": the pieces that it takes, and the material. */
      needEquips: string
      needItems: string
      money: number
      /** Divine stones, where it takes no money. */
      consumeItem?: number
      taregtEquip: string
      /** The chance. */
      success: number
    }
  }
}

export type AdvanceRow = Row<'JinJieCfg'>
