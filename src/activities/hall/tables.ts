/** A daily goal. */
export interface GoalRow {
  id: string
  desc: string
  /** The points that it gives. */
  reward: number
  /** The target, and the count from which on the goal moves to the end of the list. */
  count: number
  maxCount: number
  index: number
  /** The command of its button, with commas between the words. */
  cmd: string
  /** What the server counts: a name that it passes to `count`, or the id of a request. */
  asks: string | number
  /** The system that must be open. */
  system?: string
}

/** A prize for `score` points. */
export interface GoalRewardRow {
  id: number
  score: number
  itemId: [item: string, count: string][]
}

/** The state of such a prize. */
export enum GoalReward {
  NOT_REACHED = 0,
  WAITS = 1,
  CLAIMED = 2,
}

declare module '../../config/tables' {
  interface Tables {
    HuoyueduCfg: GoalRow
    HuoyueduRewardCfg: GoalRewardRow
  }
}
