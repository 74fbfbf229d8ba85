/** What somebody is in a guild. The smaller number ranks higher. */
export enum Position {
  LEADER = 1,
  VICE = 2,
  ELDER = 3,
  MEMBER = 4,
}
