import { expect, test } from 'vitest'
import { ITEM } from '../../content/items/ids'
import { ProtoId } from '../../protocol/ids'
import { MOST_PIECES, NORMAL, TRIPLE } from '../../src/items/donation/rules'
import { MembershipType } from '../../src/shop/vip/rights'
import { BAG, countOf, give } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { setMembershipLevel } from '../base/rights'
import { startServer } from '../client.fixture'

/** 玄冰战靴, boots of level 120. A donation needs six or more, since each is worth 183 points of the 1000. */
const BOOTS = 'E1339'

test('gear is donated for a reward three times a day, each piece once', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  setLevel(player, 126)
  for (let i = 0; i < 45; i++) give(player, BOOTS)
  const gear = () =>
    player.role.items?.filter(({ id, currentIndexX }) => id === BOOTS && currentIndexX === BAG) ?? []
  const donate = async (count: number, { type = NORMAL, namesTwice = false } = {}) => {
    const named = gear()
      .slice(0, count)
      .map(({ realId }) => ({ realId }))
    const equipList = namesTwice ? [...named.slice(0, 5), ...named.slice(0, 5)] : named
    return (await ann.result(ProtoId.C_339, { equipList, type })).result
  }
  const before = gear().length
  const tooFew = 5
  expect(await donate(tooFew)).toBe(codeOf('e_notget'))
  // the triple reward is only for players who have recharged today
  expect(await donate(10, { type: TRIPLE })).toBe(codeOf('e_notget'))
  expect(await donate(10, { namesTwice: true })).toBe(codeOf('e_item'))
  expect(await donate(MOST_PIECES + 1)).toBe(codeOf('e_item'))
  expect(gear()).toHaveLength(before)
  expect(countOf(player, ITEM.spiritPearl)).toBe(0)
  for (const count of [12, 12, 12]) expect(await donate(count)).toBe(0)
  expect(await donate(9)).toBe(codeOf('e_count'))
  expect(before - gear().length).toBe(12 + 12 + 12)
  // three pearls for each donation
  expect(countOf(player, ITEM.spiritPearl)).toBe(9)
  // members (VIP) have one more donation today
  setMembershipLevel(player, MembershipType.VIP, 4)
  expect(await donate(9)).toBe(0)
  expect(await donate(9)).toBe(codeOf('e_count'))
  // the donations are counted by the day
  server.game.announce('newDay', player)
  expect(player.role.counts).toBeUndefined()
})
