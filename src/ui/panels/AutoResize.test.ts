import { expect, test } from 'vitest'
import { designSizeFor } from './AutoResize'

// columns: the browser's window (width, height), whether it is a phone, and the stage (width, height)
test.each([
  ['a long phone', 2400, 1080, true, 1667, 750],
  ['a tablet', 1334, 1000, true, 1334, 1000],
  ['the design itself', 2668, 1500, true, 1334, 750],
  ['a large desktop', 2668, 1500, false, 2668, 1500],
  ['a small desktop', 1000, 600, false, 1334, 800],
])('fits the stage to %s', (_, width, height, isMobile, w, h) => {
  expect(designSizeFor({ width, height }, isMobile)).toEqual({ width: w, height: h })
})
