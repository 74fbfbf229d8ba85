/** A floor of the trial tower. */
export interface TianGuanRow {
  /** The number of the floor, from 1. */
  index: number
  mapId: string
  /** The price in tickets: [item, count]. */
  consumeItems: readonly [string, number]
  /** The usual price in charms. */
  consumeGold: number
  /** The price in charms during the activity that lowers it. */
  activityConsumeGold: number
  /** Its treasure: [item, count]. */
  reward: (readonly [string, number])[]
  /** 1 if the treasure is a grand prize. */
  isGrand?: 0 | 1
}

declare module '../../config/tables' {
  interface Tables {
    TianGuanCfg: TianGuanRow
  }
}
