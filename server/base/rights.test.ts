import { expect, test } from 'vitest'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { MembershipType } from '../../src/shop/vip/rights'
import { startServer } from '../client.fixture'
import { codeOf } from './Refusal'
import { bonusOf, countOne, mayDo, memberValue, setMembershipLevel, timesLeft } from './rights'

/** How often a player without memberships can donate each day. */
const USUAL_DONATIONS = 1

test('a player has the best value of all his memberships, and it raises his daily limits', async () => {
  const { server, join } = await startServer()
  const { client: ann, player } = await join('ann')
  for (const right of ['Recycle', 'AutoRecycle', 'AllMapHangUp'] as const)
    expect(mayDo(player, right), `${right} without a membership`).toBe(true)
  expect(mayDo(player, 'Storage')).toBe(false)
  expect(bonusOf(player, 'moreExp')).toBe(0)
  expect(timesLeft(player, 'donations', USUAL_DONATIONS)).toBe(1)

  // the numbers below are those of these memberships in `VipCfg`
  setMembershipLevel(player, MembershipType.GOLD, 1)
  expect((await ann.next(ProtoId.S_603)).list).toEqual([{ att: ATT.attr_huangjin_vip, text: '1' }])
  expect(mayDo(player, 'Storage')).toBe(true)
  expect(bonusOf(player, 'moreExp')).toBe(10)
  const before = player.force.maxHp
  setMembershipLevel(player, MembershipType.VIP, 7)
  expect(player.force.maxHp).toBe(before + Number(memberValue(player, 'hp')))
  expect(bonusOf(player, 'donations')).toBe(2)
  expect(bonusOf(player, 'hangUpHours')).toBe(2)

  // one donation as usual, and two more for the membership
  const donate = () => countOne(player, 'donations', USUAL_DONATIONS)
  expect([donate(), donate(), donate()]).toEqual([1, 2, 3])
  expect(donate).toThrow(expect.objectContaining({ code: codeOf('e_count') }))
  server.game.announce('newDay', player)
  expect(timesLeft(player, 'donations', USUAL_DONATIONS)).toBe(3)
})
