// The offers of red packets (红包) for gear.
import type { Row } from '../../config/tables'
import type { Kind } from './rules'

declare module '../../config/tables' {
  interface Tables {
    HBRecycleCfg: {
      id: string
      type: Kind
      /** For a single piece its range of levels, for a divine piece its land. Suits are only listed with 1. */
      type1: number
      /** The last day of the server on which the offer is open; without it the offer never ends. */
      openDay?: number
      /** The ids of the piece, or of all pieces of the suit. */
      equipId: readonly string[]
      /** The piece that is shown in place of the first one of `equipId`. */
      showequipId?: readonly string[]
      /** The stars that a divine piece must have. */
      star?: number
      /** The red packet's money, in cents. */
      gold: number
      /** With 7 a window shows the money that was gained. */
      mtype?: number
      /** How many red packets the whole server may get. */
      count: number
      /** The number that players see in place of `count`. */
      showcount?: number
      /** How many one player may get. */
      selfcount: number
      /** The position in the list. */
      index: number
      suitName?: string
    }
  }
}

export type Offer = Row<'HBRecycleCfg'>
