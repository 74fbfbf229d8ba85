import { expect, test } from 'vitest'
import { tipsPlace } from './tipsPlace'

/** Half the size of the screen. The middle of the screen is the origin. */
const half = { width: 667, height: 375 }

// columns: where the tip is, the pointer, the size of the tip, the tip's middle
test.each([
  [
    'to the right of a pointer in the left half',
    { x: -300, y: 0 },
    { width: 200, height: 100 },
    { x: -90, y: 0 },
  ],
  [
    'to the right of a pointer in the middle, if there is room',
    { x: 100, y: 0 },
    { width: 200, height: 100 },
    { x: 310, y: 0 },
  ],
  [
    'to the left of a pointer at the right edge',
    { x: 600, y: 0 },
    { width: 200, height: 100 },
    { x: 390, y: 0 },
  ],
  [
    'completely on the screen at the top',
    { x: -300, y: 360 },
    { width: 200, height: 300 },
    { x: -90, y: 225 },
  ],
  [
    'completely on the screen at the bottom',
    { x: -300, y: -360 },
    { width: 200, height: 300 },
    { x: -90, y: -225 },
  ],
  [
    'in the middle if it is higher than the screen',
    { x: 0, y: 50 },
    { width: 200, height: 900 },
    { x: 210, y: 0 },
  ],
  [
    'over the pointer if it is wide, with a margin',
    { x: 400, y: 0 },
    { width: 500, height: 100 },
    { x: 217, y: 0 },
  ],
  [
    'in the middle if it is wider than the screen',
    { x: -9, y: 0 },
    { width: 1500, height: 100 },
    { x: 0, y: 0 },
  ],
])('places a tip %s', (_, pointer, size, place) => {
  const { x, y } = tipsPlace(pointer, size, half)
  // adding 0 turns -0 into 0, which `toEqual` distinguishes
  expect({ x: x + 0, y: y + 0 }).toEqual(place)
})
