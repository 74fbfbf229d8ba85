// Time as clocks on the wall show it: there a day has 24 hours, also when summer time begins or ends on it.
const zoneOf = (moment: number): number => new Date(moment).getTimezoneOffset() * 60_000

/** Ms from one moment to another. */
export const wallTime = (from: number, to: number): number => to - from + zoneOf(from) - zoneOf(to)

/** The moment `ms` after another. */
export function wallLater(from: number, ms: number): number {
  const moment = from + ms
  return moment + zoneOf(moment) - zoneOf(from)
}
