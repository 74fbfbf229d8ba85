import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { countOf, give } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

test('a repeated request for a ring of the primal spirit doesn’t pay twice', async () => {
  const { join } = await startServer()
  const { client, player } = await join('ann', 100)
  const buyRing = async (ring: number) => (await client.result(ProtoId.C_305, { lv: ring })).result
  expect(await buyRing(1)).toBe(codeOf('e_item'))
  const [[id, count] = ['', 0]] = findRow('YuanShenCfg', 1)?.items ?? []
  give(player, id, count + 50)
  const before = player.force.maxHp
  expect(await buyRing(1)).toBe(0)
  expect(await buyRing(1)).toBe(codeOf('e_param'))
  expect(await buyRing(3)).toBe(codeOf('e_turn'))
  expect(countOf(player, id)).toBe(50)
  expect(player.force.maxHp).toBeGreaterThan(before)

  // the fifth ring needs a rebirth, and the refusal says how many
  player.role.primalSpirit = 4
  player.role.lv = 200
  expect(await buyRing(5)).toBe(REFUSED_WITH_DETAILS)
})
