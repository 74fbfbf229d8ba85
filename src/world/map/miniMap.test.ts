import { expect, test } from 'vitest'
import { fitScale, mapPosToMini, miniPosToMap } from './miniMap'

const size = (width: number, height: number) => ({ width, height })

test('a picture fills its area without leaving it', () => {
  expect(fitScale(size(500, 400), size(600, 600))).toBe(1.2)
  expect(fitScale(size(500, 400), size(900, 600))).toBe(1.5)
  expect(fitScale(size(1024, 512), size(600, 600))).toBe(600 / 1024)
})

test('cells are converted to positions on the picture, and back', () => {
  const [picture, cells] = [size(500, 400), size(100, 80)]
  expect(mapPosToMini(0, 0, picture, cells)).toEqual({ x: -250, y: 200 })
  expect(mapPosToMini(50, 40, picture, cells)).toEqual({ x: 0, y: 0 })
  expect(miniPosToMap(0, 0, picture, cells)).toEqual({ x: 50, y: 40 })
  // a cell extends to the right of its corner and below it
  expect(miniPosToMap(4.9, -4.9, picture, cells)).toEqual({ x: 50, y: 40 })
  expect(miniPosToMap(-0.1, 0.1, picture, cells)).toEqual({ x: 49, y: 39 })
})
