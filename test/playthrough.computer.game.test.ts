import { expect, test } from 'vitest'
import { computer, type Lead } from './play'
import { playThrough } from './playthrough'

/** Distance of the mouse from the edge of the screen, in pixels. */
const MARGIN = 30

/** Moves the character by holding the mouse button at the edge of the screen. */
const byMouse: Lead = async ({ page }, direction, until) => {
  const { width, height } = computer.viewport
  await page.mouse.move(width / 2, direction === 'down' ? height - MARGIN : MARGIN)
  await page.mouse.down()
  // presses again, since a press before the world is loaded has no effect
  const hasArrived = async () => {
    if (until()) return true
    await page.mouse.up()
    await page.mouse.down()
    return false
  }
  await expect.poll(hasArrived, { interval: 5_000 }).toBe(true)
  await page.mouse.up()
}

test('a playthrough on a computer: login, walking, a fight, death, and a new login', () =>
  playThrough(computer, byMouse))
