import { expect, test } from 'vitest'
import { soulAt } from './soul'

// The soul's stars, the player's land, the text, and the lit stars. In the picture font "j" is 阶, "x" is 星 and "s" is
// 十: "2s3j5x" is 二十三阶五星.
test.each([
  [0, 0, '1j0x', 0],
  [0, 1, '1j0x', 0],
  [13, 2, '2j3x', 3],
  [10, 1, '1j10x', 0],
  [10, 2, '2j0x', 0],
  [95, 10, 'sj5x', 5],
  [125, 13, 's3j5x', 5],
  [195, 20, '2sj5x', 5],
  [225, 23, '2s3j5x', 5],
])('a soul with %i stars in land %i is shown as %s', (stars, land, text, lit) => {
  expect(soulAt(stars, land)).toMatchObject({ text, lit })
})
