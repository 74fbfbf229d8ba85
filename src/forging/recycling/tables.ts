// What gear is worth in red packets.
import type { Row } from '../../config/tables'
import type { Kind } from './rules'

declare module '../../config/tables' {
  interface Tables {
    HBRecycleCfg: {
      id: string
      type: Kind
      /** The band of levels of a single piece, the continent of a divine one; 1 for suits. */
      type1: number
      /** The last day of the server on which it is offered; always without one. */
      openDay?: number
      /** The piece, or all of a suit. */
      equipId: readonly string[]
      /** What a divine piece looks like, and the stars that it must have. */
      showequipId?: readonly string[]
      star?: number
      /** What the red packet holds, in cents. */
      gold: number
      /** With 7 its content is told in a word of its own. */
      mtype?: number
      /** How many the whole server may have, and what is shown in its place. */
      count: number
      showcount?: number
      /** How many one player may have. */
      selfcount: number
      index: number
      suitName?: string
    }
  }
}

export type Offer = Row<'HBRecycleCfg'>
