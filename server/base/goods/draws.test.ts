import { expect, test } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { startServer } from '../../client.fixture'
import { seeded } from '../dice'
import { BAG, countOf, itemAt, sizeOf } from './bag'
import { booksOf, draw, findsOf, handOut, handOutLater, type Lottery } from './draws'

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
  player.role.gold = 20_001
  const drawn = ids(draw(player, lottery, 10_000))
  const share = (id: number) => drawn.filter(one => one === id).length / 100
  for (const { id, odds } of lottery.prizes)
    expect(Math.abs(share(Number(id)) - odds), `odds of ${id}`).toBeLessThan(1.5)
  expect(player.role.gold).toBe(1)
  expect(booksOf(player, 'test').made).toBe(10_000)
  expect(findsOf(player.game, 'test')).toHaveLength(50)
  expect(() => draw(player, lottery)).toThrow()
  expect(booksOf(player, 'test').made).toBe(10_000)
})

test('a grand prize is certain after some draws, and a round contains each prize once', async () => {
  const { join } = await startServer({ random: () => 0 })
  const { player } = await join('ann')
  const { price: _, ...free } = lottery
  expect(ids(draw(player, { ...free, sureAfter: 3 }, 7))).toEqual([1, 1, 3, 1, 1, 3, 1])
  expect(ids(draw(player, { ...free, id: 'wheel', isOnce: true }, 4))).toEqual([1, 2, 3, 1])
  expect(booksOf(player, 'wheel')).toMatchObject({ rounds: 1, gone: [1] })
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
  handOutLater(player, 'test', [[ITEM.revivalPearl, 2]])
  handOutLater(player, 'test', [[ITEM.revivalPearl, 4]])
  expect(gained()).toBe(3)
  clock.time += 20_000
  server.game.turn()
  expect(gained()).toBe(7)
  // the connection breaks while the wheel turns
  handOutLater(player, 'test', [[ITEM.revivalPearl, 8]])
  client.socket.close()
  clock.time += 600_000
  server.game.turn()
  const { player: returned } = await join('ann')
  expect(gained(returned)).toBe(15)
  // the bag is full
  const [filler] = returned.role.items ?? []
  for (let slot = 0; slot < sizeOf(returned, BAG); slot++)
    if (filler && !itemAt(returned, BAG, slot))
      returned.role.items?.push({ ...filler, currentIndexX: BAG, currentIndexY: slot })
  handOutLater(returned, 'test', [[ITEM.bagExtension, 1]])
  handOut(returned, 'test')
  expect(returned.role.mails?.[0]?.things).toEqual([[ITEM.bagExtension, 1]])
})
