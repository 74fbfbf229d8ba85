/** What a player is in a guild. The smaller number ranks higher. */
export enum Position {
  LEADER = 1,
  VICE = 2,
  ELDER = 3,
  MEMBER = 4,
}

/** "3#1,12": until the third day of a server one waits an hour, from then on twelve. */
export function hoursToWait(rule: string, day: number): number {
  const [from = '', hours = ''] = rule.split('#')
  const [early = 0, late = 0] = hours.split(',').map(Number)
  return day >= Number(from) ? late : early
}
