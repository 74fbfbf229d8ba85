import { expect, test } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { startServer } from '../../client.fixture'
import { seeded } from '../dice'
import { countOf } from './bag'
import { fillBag } from './bag.fixture'
import { booksOf, draw, findsOf, handOut, handOutLater, type Lottery } from './draws'

/** A lottery with one, two or three 复活珠. */
const lottery: Lottery = {
  id: 'test',
  prizes: [
    { id: 1, things: [[ITEM.revivalPearl, 1]], odds: 75 },
    { id: 2, things: [[ITEM.revivalPearl, 2]], odds: 24 },
    { id: 3, things: [[ITEM.revivalPearl, 3]], odds: 1, isGrand: true },
  ],
  price: { coins: 2, kind: COST_MONEY_TYPE.GOLD },
}
const ids = (prizes: { id: string | number }[]) => prizes.map(({ id }) => id)

test('prizes are drawn by their odds, and each draw is paid and recorded', async () => {
  const { join } = await startServer({ random: seeded(7) })
  const { player } = await join('ann')
  // for ten thousand draws, and one piece of gold more
  player.role.gold = 20_001
  const drawn = ids(draw(player, lottery, 10_000))
  const percentOf = (id: string | number) => drawn.filter(one => one === id).length / 100
  for (const { id, odds } of lottery.prizes)
    expect(Math.abs(percentOf(id) - odds), `odds of ${id}`).toBeLessThan(1.5)
  expect(player.role.gold).toBe(1)
  expect(booksOf(player, 'test').made).toBe(10_000)
  // only the latest prizes are listed
  expect(findsOf(player.game, 'test')).toHaveLength(50)
  expect(() => draw(player, lottery)).toThrow()
  expect(booksOf(player, 'test').made).toBe(10_000)
})

test('a grand prize is certain after some draws', async () => {
  // always the first prize that can be drawn
  const { join } = await startServer({ random: () => 0 })
  const { player } = await join('ann')
  const { price: _, ...free } = lottery
  expect(ids(draw(player, { ...free, sureAfter: 3 }, 7))).toEqual([1, 1, 3, 1, 1, 3, 1])
})

test('a round contains each prize once', async () => {
  const { join } = await startServer({ random: () => 0 })
  const { player } = await join('ann')
  const { price: _, ...free } = lottery
  expect(ids(draw(player, { ...free, isOnce: true }, 4))).toEqual([1, 2, 3, 1])
  expect(booksOf(player, lottery.id)).toMatchObject({ rounds: 1, gone: [1] })
})

test('a prize is handed out once: on request, after a while, at the next draw, after a login, or by mail', async () => {
  const { join, server, clock } = await startServer()
  const { player, client } = await join('ann')
  const before = countOf(player, ITEM.revivalPearl)
  const gained = (owner = player) => countOf(owner, ITEM.revivalPearl) - before
  handOutLater(player, 'test', [[ITEM.revivalPearl, 1]])
  expect(gained()).toBe(0)
  expect(handOut(player, 'test')).toBe(true)
  expect(handOut(player, 'test')).toBe(false)
  expect(gained()).toBe(1)
  // the next draw hands out the prize before it
  handOutLater(player, 'test', [[ITEM.revivalPearl, 2]])
  handOutLater(player, 'test', [[ITEM.revivalPearl, 4]])
  expect(gained()).toBe(1 + 2)
  // nobody has asked for the last one
  clock.time += 20_000
  server.game.turn()
  expect(gained()).toBe(1 + 2 + 4)
  // the connection breaks while the wheel turns
  handOutLater(player, 'test', [[ITEM.revivalPearl, 8]])
  client.socket.close()
  clock.time += 600_000
  server.game.turn()
  const { player: returned } = await join('ann')
  expect(gained(returned)).toBe(1 + 2 + 4 + 8)

  // the full bag has no stack to which this item could be added
  fillBag(returned)
  handOutLater(returned, 'test', [[ITEM.bagExtension, 1]])
  handOut(returned, 'test')
  expect(returned.role.mails?.[0]?.things).toEqual([[ITEM.bagExtension, 1]])
})
