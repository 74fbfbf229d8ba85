// The festivals of the year and their dates. An activity of a festival has `when: duringFestivals('newYear')`, and
// `server/base/schedule.ts` starts and ends it.
import type { Span } from '../../src/activities/state/windows'
import { dayLater } from '../../src/core/wallTime'

/**
 * The first day of each lunar year. `Intl` can't replace this list, since it is a day off in 2027 and 2030. The list
 * needs more years before the end of 2037.
 */
const lunarNewYears: Record<number, [month: number, day: number]> = {
  2025: [1, 29],
  2026: [2, 17],
  2027: [2, 6],
  2028: [1, 26],
  2029: [2, 13],
  2030: [2, 3],
  2031: [1, 23],
  2032: [2, 11],
  2033: [1, 31],
  2034: [2, 19],
  2035: [2, 8],
  2036: [1, 28],
  2037: [2, 15],
}

interface Festival {
  name: string
  /** The first day of the festival whose main day lies in that year. */
  startIn(year: number): Date | undefined
  /** Its length in whole days. */
  days: number
}

export const festivals = {
  newYear: {
    name: '新春佳节',
    // from the little new year (小年), a week before the first day, to the lantern festival
    startIn(year) {
      const [month, day] = lunarNewYears[year] ?? []
      return month && day ? new Date(year, month - 1, day - 7) : undefined
    },
    days: 22,
  },
  labour: { name: '五一假期', startIn: year => new Date(year, 4, 1), days: 5 },
  national: { name: '国庆假期', startIn: year => new Date(year, 9, 1), days: 7 },
  double: { name: '双旦庆典', startIn: year => new Date(year, 11, 24), days: 12 },
} satisfies Record<string, Festival>
export type FestivalId = keyof typeof festivals

/** The age in days from which on a server has festivals. Before that its opening activities are enough. */
const MIN_SERVER_AGE = 3

/** The start and end of the festival that runs at a moment, on a server that opened at `opened`. */
export function festivalAt(id: FestivalId, moment: number, opened = 0): Span | undefined {
  const { startIn, days }: Festival = festivals[id]
  const year = new Date(moment).getFullYear()
  // a festival may last into the next year
  for (const date of [startIn(year), startIn(year - 1)]) {
    if (!date) continue
    const start = Math.max(date.getTime(), dayLater(opened, MIN_SERVER_AGE))
    const end = dayLater(date.getTime(), days)
    if (start <= moment && moment < end) return { start, end }
  }
  return undefined
}
