import { expect, test } from 'vitest'
import { clashesOf } from './clashes'

test('games between which one would have to choose are told', () => {
  const game = (name: string, ...timeRange: string[]) => ({ id: name, name, openType: 1, timeRange })
  const siege = game('siege', '6,20:15-20:45')
  expect(clashesOf([siege, game('giant', '5,20:15-20:45', '6,20:45-21:00')])).toEqual([])
  expect(clashesOf([siege, game('giant', '5,20:15-20:45', '6,20:44-21:00')])).toEqual([
    'siege and giant run at the same time',
  ])
  // on some server the fourth day is that weekday
  const first = { ...siege, name: 'first siege', openType: 5, timeRange: ['4,20:15-20:45'] }
  expect(clashesOf([siege, first])).toEqual(['siege and first siege run at the same time'])
  expect(clashesOf([{ ...siege, activeDay: 4 }, first])).toEqual([])
  // there is time for both
  expect(clashesOf([siege, game('island', '6,20:00-22:00')])).toEqual([])
})
