import { expect, test } from 'vitest'
import { tipsPlace } from './tipsPlace'

const half = { width: 667, height: 375 }

test.each([
  ['right of a pointer on the left', { x: -300, y: 0 }, { width: 200, height: 100 }, { x: -90, y: 0 }],
  ['right of the middle too, where it fits', { x: 100, y: 0 }, { width: 200, height: 100 }, { x: 310, y: 0 }],
  ['left of a pointer at the right edge', { x: 600, y: 0 }, { width: 200, height: 100 }, { x: 390, y: 0 }],
  ['whole at the top', { x: -300, y: 360 }, { width: 200, height: 300 }, { x: -90, y: 225 }],
  ['whole at the bottom', { x: -300, y: -360 }, { width: 200, height: 300 }, { x: -90, y: -225 }],
  [
    'in the middle when it is higher than the screen',
    { x: 0, y: 50 },
    { width: 200, height: 900 },
    { x: 210, y: 0 },
  ],
  [
    'over the pointer when it is wide, with a margin',
    { x: 400, y: 0 },
    { width: 500, height: 100 },
    { x: 217, y: 0 },
  ],
  [
    'in the middle when it is wider than the screen',
    { x: -9, y: 0 },
    { width: 1500, height: 100 },
    { x: 0, y: 0 },
  ],
])('a tip stands %s', (_, at, size, place) => {
  const { x, y } = tipsPlace(at, size, half)
  expect({ x: x + 0, y: y + 0 }).toEqual(place)
})
