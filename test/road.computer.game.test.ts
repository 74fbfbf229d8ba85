import { expect, test } from 'vitest'
import { computer, type Lead } from './play'
import { goTheRoad } from './road'

/** A held mouse button: the figure goes where it points, here to the edge of what one sees. */
const byMouse: Lead = async ({ page }, right, down, until) => {
  const [x, y] = [computer.viewport.width / 2, computer.viewport.height / 2]
  await page.mouse.move(x + right * (x - 30), y + down * (y - 30))
  await page.mouse.down()
  // presses from before the world had come are repeated
  const isThere = async () => {
    if (until()) return true
    await page.mouse.up()
    await page.mouse.down()
    return false
  }
  await expect.poll(isThere, { interval: 5_000 }).toBe(true)
  await page.mouse.up()
}

test('the whole road on a computer: into the world, a fight, death, and back where one was', () =>
  goTheRoad(computer, byMouse))
