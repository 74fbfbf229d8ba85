import { expect, test } from 'vitest'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { countOf, give } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

test('each ring of the primal spirit is paid once, however often it is asked for', async () => {
  const { join } = await startServer()
  const { client, player } = await join('ann', 100)
  const ask = async (lv: number) => (await client.result(ProtoId.C_305, { lv })).result
  expect(await ask(1)).toBe(codeOf('e_item'))
  const [[id, count] = ['', 0]] = row('YuanShenCfg', 1)?.items ?? []
  give(player, id, count + 50)
  const before = player.force.maxHp
  expect([await ask(1), await ask(1), await ask(3)]).toEqual([0, codeOf('e_param'), codeOf('e_turn')])
  expect(countOf(player, id)).toBe(50)
  expect(player.force.maxHp).toBeGreaterThan(before)

  // it takes more than one life, and the text says how many
  player.role.primalSpirit = 4
  player.role.lv = 200
  expect(await ask(5)).toBe(-1)
})
