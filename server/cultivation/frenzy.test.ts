import { expect, test } from 'vitest'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { attributeOf } from '../base/growth/attributes'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

const BUFF = 'KuangBaoZhiLi'

test('frenzy outlasts the loss of its buff until another player defeats the owner', async () => {
  const { join, server, clock } = await startServer()
  const { client, player } = await join('ann', 60)
  const { player: bob } = await join('bob', 60)
  const price = 300
  player.role.bindGold = price
  const buy = async () => (await client.result(ProtoId.C_325)).result
  expect(await buy()).toBe(0)
  expect(player.role.bindGold).toBe(0)
  expect(await buy()).toBe(codeOf('e_got'))
  // the player's attributes include the buff's bonuses: 10% more damage, and 5% less from others
  const rates = () => [ATT.attr_DamageAdd, ATT.attr_DamageSub].map(att => attributeOf(player, att))
  expect(rates()).toEqual([0.1, 0.05])
  const turn = () => {
    clock.time += 100
    server.game.turn()
  }
  player.buffs.clear()
  turn()
  expect(player.buffs.has(BUFF)).toBe(true)
  server.game.announce('killed', player, bob)
  player.buffs.clear()
  turn()
  expect(player.buffs.has(BUFF)).toBe(false)
  expect(rates()).toEqual([0, 0])
})
