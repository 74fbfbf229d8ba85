import { expect, test } from 'vitest'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { Track } from '../../src/shop/vip/rights'
import { startServer } from '../client.fixture'
import { codeOf } from './Refusal'
import { countOne, mayDo, memberValue, more, setLevelOn, timesLeft } from './rights'

test('each right has the best value of all memberships, and counts of the day add it to what others have', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  // everybody may do these, member or not
  expect([mayDo(player, 'Recycle'), mayDo(player, 'AutoRecycle'), mayDo(player, 'AllMapHangUp')]).toEqual([
    true,
    true,
    true,
  ])
  expect([mayDo(player, 'Storage'), more(player, 'moreExp'), timesLeft(player, 'donations', 1)]).toEqual([
    false,
    0,
    1,
  ])

  setLevelOn(player, Track.GOLD, 1)
  expect((await ann.next(ProtoId.S_603)).list).toEqual([{ att: ATT.attr_huangjin_vip, text: '1' }])
  expect([mayDo(player, 'Storage'), more(player, 'moreExp')]).toEqual([true, 10])
  const before = player.force.maxHp
  setLevelOn(player, Track.VIP, 7)
  expect(player.force.maxHp).toBe(before + Number(memberValue(player, 'hp')))
  expect([more(player, 'donations'), more(player, 'hangUpHours')]).toEqual([2, 2])

  expect([1, 2, 3].map(() => countOne(player, 'donations', 1))).toEqual([1, 2, 3])
  expect(() => countOne(player, 'donations', 1)).toThrow(expect.objectContaining({ code: codeOf('e_count') }))
  server.game.announce('newDay', player)
  expect(timesLeft(player, 'donations', 1)).toBe(3)
})
