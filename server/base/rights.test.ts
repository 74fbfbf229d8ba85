import { expect, test } from 'vitest'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { MembershipType } from '../../src/shop/vip/rights'
import { startServer } from '../client.fixture'
import { codeOf } from './Refusal'
import { bonusOf, countOne, mayDo, memberValue, setMembershipLevel, timesLeft } from './rights'

test('a player has the best value of all his memberships, and it raises his daily limits', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  for (const right of ['Recycle', 'AutoRecycle', 'AllMapHangUp'] as const)
    expect(mayDo(player, right), `${right} without a membership`).toBe(true)
  expect(mayDo(player, 'Storage')).toBe(false)
  expect(bonusOf(player, 'moreExp')).toBe(0)
  expect(timesLeft(player, 'donations', 1)).toBe(1)

  setMembershipLevel(player, MembershipType.GOLD, 1)
  expect((await ann.next(ProtoId.S_603)).list).toEqual([{ att: ATT.attr_huangjin_vip, text: '1' }])
  expect(mayDo(player, 'Storage')).toBe(true)
  expect(bonusOf(player, 'moreExp')).toBe(10)
  const before = player.force.maxHp
  setMembershipLevel(player, MembershipType.VIP, 7)
  expect(player.force.maxHp).toBe(before + Number(memberValue(player, 'hp')))
  expect(bonusOf(player, 'donations')).toBe(2)
  expect(bonusOf(player, 'hangUpHours')).toBe(2)

  expect([1, 2, 3].map(() => countOne(player, 'donations', 1))).toEqual([1, 2, 3])
  expect(() => countOne(player, 'donations', 1)).toThrow(expect.objectContaining({ code: codeOf('e_count') }))
  server.game.announce('newDay', player)
  expect(timesLeft(player, 'donations', 1)).toBe(3)
})
