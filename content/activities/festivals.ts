// The festivals of the year, by the days on which people keep them. Activities that belong to one say
// `when: during('newYear')`; `server/base/schedule.ts` begins and ends them.
import type { Span } from '../../src/activities/state/windows'
import { dayLater } from '../../src/core/wallTime'

/** The first day of the year by the moon: month and day. `Intl` is a day off in 2027 and 2030. After 2037 the list has to go on. */
const moonYears: Record<number, [month: number, day: number]> = {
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
  /** The day on which it begins, of those whose main day lies in that year. */
  begins(year: number): Date | undefined
  /** How many whole days it lasts. */
  days: number
}

export const festivals = {
  newYear: {
    name: '新春佳节',
    // from the day on which the kitchen god leaves to the lanterns
    begins(year) {
      const [month, day] = moonYears[year] ?? []
      return month && day ? new Date(year, month - 1, day - 7) : undefined
    },
    days: 22,
  },
  labour: { name: '五一假期', begins: year => new Date(year, 4, 1), days: 5 },
  national: { name: '国庆假期', begins: year => new Date(year, 9, 1), days: 7 },
  double: { name: '双旦庆典', begins: year => new Date(year, 11, 24), days: 12 },
} satisfies Record<string, Festival>
export type FestivalId = keyof typeof festivals

/** Days that a server must be old to celebrate: its first ones have plenty of their own. */
const SETTLED = 3

/** The run of the festival at that moment, on a server that opened then. */
export function festivalAt(id: FestivalId, moment: number, opened = 0): Span | undefined {
  const { begins, days }: Festival = festivals[id]
  const year = new Date(moment).getFullYear()
  // one may last into the next year
  for (const date of [begins(year), begins(year - 1)]) {
    if (!date) continue
    const start = Math.max(date.getTime(), dayLater(opened, SETTLED))
    const end = dayLater(date.getTime(), days)
    if (start <= moment && moment < end) return { start, end }
  }
  return undefined
}
