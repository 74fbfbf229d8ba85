/** The positions in a guild. A smaller number ranks higher. */
export enum Position {
  LEADER = 1,
  VICE = 2,
  ELDER = 3,
  MEMBER = 4,
}

/**
 * Hours until a player who has left a guild can join another. The rule "3#1,12" is 1 hour before day 3 of the server,
 * then 12.
 */
export function hoursToWait(rule: string, day: number): number {
  const [from = '', hours = ''] = rule.split('#')
  const [early = 0, late = 0] = hours.split(',').map(Number)
  return day >= Number(from) ? late : early
}
