/** A daily goal. */
export interface GoalRow {
  id: string
  desc: string
  /** The points that it gives. */
  reward: number
  /** The target: how often it must be done. */
  count: number
  /** The count from which on the goal gives no more points, and moves to the end of the list. */
  maxCount: number
  /** Its position in the list. */
  index: number
  /** The command of its button, with commas between the words. */
  cmd: string
  /** What the server counts: a name that it passes to `count`, or the id of a request. */
  asks: string | number
  /** The system that must be open. */
  system?: string
}

/** A prize for the points of the daily goals. */
export interface GoalRewardRow {
  id: number
  /** The points that it needs. */
  score: number
  /** Its items. */
  itemId: [item: string, count: string][]
}

/** The state of such a prize. */
export enum GoalReward {
  NOT_REACHED = 0,
  /** The player can claim it. */
  WAITS = 1,
  CLAIMED = 2,
}

declare module '../../config/tables' {
  interface Tables {
    HuoyueduCfg: GoalRow
    HuoyueduRewardCfg: GoalRewardRow
  }
}
