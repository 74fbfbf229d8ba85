import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { give } from '../base/goods/bag'
import { startServer } from '../client.fixture'

test('a failed attempt at a palace of fate costs the full price and keeps the level', async () => {
  const FAILURE = 0.99
  const SUCCESS = 0
  let luck = FAILURE
  const { join } = await startServer({ random: () => luck })
  const { client, player } = await join('ann', 250)
  const palace = 2
  const { costItem: [id, count] = ['', 0], costGold = 0 } = findRow('NiTianGaiMingCfg', palace, 1) ?? {}
  player.role.fate = { [palace]: 1 }
  give(player, id, count * 2)
  player.role.bindMoney = costGold * 2
  const attempt = () => client.ask(ProtoId.C_326, { branch: palace })

  expect(await attempt()).toMatchObject({ branch: palace, lv: 1 })
  expect(player.role.bindMoney).toBe(costGold)
  luck = SUCCESS
  expect(await attempt()).toMatchObject({ branch: palace, lv: 2 })
  expect(player.role.bindMoney).toBe(0)
})
