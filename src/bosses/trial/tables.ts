/** A floor of the trial tower. */
export interface TianGuanRow {
  /** From 1. */
  index: number
  mapId: string
  /** [ticket, count] */
  consumeItems: readonly [string, number]
  /** In charms, and while its activity runs. */
  consumeGold: number
  activityConsumeGold: number
  /** Its treasure: [item, count]. */
  reward: (readonly [string, number])[]
  /** 1: a grand prize. */
  isGrand?: 0 | 1
}

declare module '../../config/tables' {
  interface Tables {
    TianGuanCfg: TianGuanRow
  }
}
