import { expect, test } from 'vitest'
import { ITEM } from '../../content/items/ids'
import { ProtoId } from '../../protocol/ids'
import { Track } from '../../src/shop/vip/rights'
import { countOf, give } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { setLevelOn } from '../base/rights'
import { startServer } from '../client.fixture'

test('gear of the player’s tier is donated for a reward three times a day, each piece once', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  setLevel(player, 126)
  for (let i = 0; i < 45; i++) give(player, 'E1339')
  const gear = () =>
    player.role.items?.filter(({ id, currentIndexX }) => id === 'E1339' && currentIndexX === 0) ?? []
  const donate = async (count: number, type = 1, twice = false) => {
    const named = gear()
      .slice(0, count)
      .map(({ realId }) => ({ realId }))
    const equipList = twice ? [...named.slice(0, 5), ...named.slice(0, 5)] : named
    return (await ann.result(ProtoId.C_339, { equipList, type })).result
  }
  const before = gear().length
  expect(await donate(5)).toBe(codeOf('e_notget'))
  expect(await donate(10, 2)).toBe(codeOf('e_notget'))
  expect(await donate(10, 1, true)).toBe(codeOf('e_item'))
  expect(await donate(16)).toBe(codeOf('e_item'))
  expect(gear()).toHaveLength(before)
  expect(countOf(player, ITEM.spiritPearl)).toBe(0)
  for (const count of [12, 12, 12]) expect(await donate(count)).toBe(0)
  expect(await donate(9)).toBe(codeOf('e_count'))
  expect(before - gear().length).toBe(36)
  expect(countOf(player, ITEM.spiritPearl)).toBe(9)
  // members (VIP) have one more donation today
  setLevelOn(player, Track.VIP, 4)
  expect(await donate(9)).toBe(0)
  expect(await donate(9)).toBe(codeOf('e_count'))
  server.game.announce('newDay', player)
  expect(player.role.counts).toBeUndefined()
})
