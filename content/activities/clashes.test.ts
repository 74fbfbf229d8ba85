import { expect, test } from 'vitest'
import { findClashes } from './clashes'

/** The kinds of days in `timeRange`: `6,20:15-20:45` is on Saturdays, or on the sixth day of a server. */
const ON_WEEKDAYS = 1
const ON_SERVER_DAYS = 5

const game = (name: string, ...timeRange: string[]) => ({
  id: name,
  name,
  openType: ON_WEEKDAYS,
  timeRange,
})
const siege = game('siege', '6,20:15-20:45')

test('reports two activities that run at the same time, but not one that begins as the other ends', () => {
  expect(findClashes([siege, game('giant', '5,20:15-20:45', '6,20:45-21:00')])).toEqual([])
  expect(findClashes([siege, game('giant', '5,20:15-20:45', '6,20:44-21:00')])).toEqual([
    'siege and giant run at the same time',
  ])
})

test('checks all weekdays on which a server may open', () => {
  // the fourth day of a server is a Saturday if the server opened on a Wednesday
  const first = { ...siege, name: 'first siege', openType: ON_SERVER_DAYS, timeRange: ['4,20:15-20:45'] }
  expect(findClashes([siege, first])).toEqual(['siege and first siege run at the same time'])
  const siegeAfterDay4 = { ...siege, activeDay: 4 }
  expect(findClashes([siegeAfterDay4, first])).toEqual([])
})

test('an activity of two hours leaves time for others', () => {
  expect(findClashes([siege, game('island', '6,20:00-22:00')])).toEqual([])
})
