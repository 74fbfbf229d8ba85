import { expect, test } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { startServer } from '../../client.fixture'
import { seeded } from '../dice'
import { BAG, countOf, itemAt, sizeOf } from './bag'
import { booksOf, draw, findsOf, handOut, type Lottery, owe } from './draws'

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

test('draws come as often as their odds promise, are paid for, and noted', async () => {
  const { join } = await startServer({ random: seeded(7) })
  const { player } = await join('ann')
  player.role.gold = 20_001
  const drawn = ids(draw(player, lottery, 10_000))
  const share = (id: number) => drawn.filter(one => one === id).length / 100
  for (const { id, odds } of lottery.prizes)
    expect(Math.abs(share(Number(id)) - odds), `odds of ${id}`).toBeLessThan(1.5)
  expect([player.role.gold, booksOf(player, 'test').made]).toEqual([1, 10_000])
  expect(findsOf(player.game, 'test')).toHaveLength(50)
  expect(() => draw(player, lottery)).toThrow()
  expect(booksOf(player, 'test').made).toBe(10_000)
})

test('a grand prize comes for certain after so many draws; a round has each prize once', async () => {
  const { join } = await startServer({ random: () => 0 })
  const { player } = await join('ann')
  const { price: _, ...free } = lottery
  expect(ids(draw(player, { ...free, sureAfter: 3 }, 7))).toEqual([1, 1, 3, 1, 1, 3, 1])
  expect(ids(draw(player, { ...free, id: 'wheel', isOnce: true }, 4))).toEqual([1, 2, 3, 1])
  expect(booksOf(player, 'wheel')).toMatchObject({ rounds: 1, gone: [1] })
})

test('what was drawn reaches its owner once: when asked for, after a while, by the next draw, after a login, or by mail', async () => {
  const { join, server, clock } = await startServer()
  const { player, client } = await join('ann')
  const before = countOf(player, ITEM.revivalPearl)
  const got = (who = player) => countOf(who, ITEM.revivalPearl) - before
  owe(player, 'test', [[ITEM.revivalPearl, 1]])
  expect([got(), handOut(player, 'test'), handOut(player, 'test'), got()]).toEqual([0, true, false, 1])
  owe(player, 'test', [[ITEM.revivalPearl, 2]])
  owe(player, 'test', [[ITEM.revivalPearl, 4]])
  expect(got()).toBe(3)
  clock.time += 20_000
  server.game.turn()
  expect(got()).toBe(7)
  // the line breaks in the turn
  owe(player, 'test', [[ITEM.revivalPearl, 8]])
  client.socket.close()
  clock.time += 600_000
  server.game.turn()
  const { player: again } = await join('ann')
  expect(got(again)).toBe(15)
  // the bag is full
  const [filler] = again.role.items ?? []
  for (let slot = 0; slot < sizeOf(again, BAG); slot++)
    if (filler && !itemAt(again, BAG, slot))
      again.role.items?.push({ ...filler, currentIndexX: BAG, currentIndexY: slot })
  owe(again, 'test', [[ITEM.bagExtension, 1]])
  handOut(again, 'test')
  expect(again.role.mails?.[0]?.things).toEqual([[ITEM.bagExtension, 1]])
})
