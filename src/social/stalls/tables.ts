// The rows of the design tables that stalls are made of.
import type { Param } from '../../config/tables'

/** What one may sell at a stall: its id after a "_", and the bounds of its price in charms. */
interface StallItemRow {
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
