/** A goal of the day. */
export interface GoalRow {
  id: string
  desc: string
  /** The points that it brings. */
  reward: number
  /** How much of it is a goal, and after how much it has nothing more to give. */
  count: number
  maxCount: number
  index: number
  /** The command that leads there, its words joined by commas. */
  cmd: string
  /** For the server: what counts (a name of `count`, or the id of a request), and the system that must be open. */
  asks: string | number
  system?: string
}

/** What `score` points bring. */
export interface GoalRewardRow {
  id: number
  score: number
  itemId: [item: string, count: string][]
}

/** What has become of a reward for the points of the day. */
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
