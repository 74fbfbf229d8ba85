// The design tables of stalls.
import type { Param } from '../../config/tables'

/** An item that can be sold at stalls: its id after a "_", and the limits of its price in charms. */
export interface StallItemRow {
  id: string
  minGold: number
  maxGold: number
}

declare module '../../config/tables' {
  interface Tables {
    BaitanItemsCfg: StallItemRow
    BaitanConstCfg: Param
  }
}
