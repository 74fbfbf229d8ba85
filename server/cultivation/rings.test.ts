import { expect, test } from 'vitest'
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { Gift, MembershipType } from '../../src/shop/vip/rights'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { membershipLevel } from '../base/rights'
import { startServer } from '../client.fixture'

test('a repeated request for a soul ring doesn’t pay twice, and each ring brings a gift', async () => {
  const { join } = await startServer()
  const { client: ann, player } = await join('ann')
  const buy = async (lv: number) => (await ann.result(ProtoId.C_783, { lv })).result
  expect(await buy(1)).toBe(codeOf('e_sysopen'))
  setLevel(player, 30)

  // soul rings are rows of `VipCfg`: `needGold1` is the reduced price in the first days of a server
  const { needGold1: price = 0 } = findRow('VipCfg', `${MembershipType.SOUL_RING}_1`) ?? {}
  Object.assign(player.role, { bindGold: price - 1, gold: 0 })
  expect(await buy(1)).toBe(codeOf('e_gold'))
  expect(membershipLevel(player, MembershipType.SOUL_RING)).toBe(0)
  // bound and tradable charms pay together
  const left = 500
  player.role.gold = 1 + left
  const before = player.force.maxHp
  expect(await buy(2)).toBe(codeOf('e_param'))
  expect(await buy(1)).toBe(0)
  expect(await buy(1)).toBe(codeOf('e_param'))
  expect((player.role.gold ?? 0) + (player.role.bindGold ?? 0)).toBe(left)
  expect(player.force.maxHp).toBeGreaterThan(before)

  const { vipStatus } = await ann.ask(ProtoId.C_781, { track: MembershipType.SOUL_RING })
  expect(vipStatus.slice(0, 2)).toEqual([Gift.WAITS, Gift.NOT_REACHED])
  const rings = table('VipCfg').filter(({ type }) => type === MembershipType.SOUL_RING)
  expect(vipStatus).toHaveLength(rings.length)
  const claim = { lv: 1, track: MembershipType.SOUL_RING }
  expect((await ann.result(ProtoId.C_782, claim)).result).toBe(0)
  expect((await ann.result(ProtoId.C_782, claim)).result).toBe(codeOf('e_got'))
})
