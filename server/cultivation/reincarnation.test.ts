import { expect, test } from 'vitest'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { countOf, give } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

test('whoever pays for ten stars has another life, which everybody sees and the next login tells', async () => {
  const { join, server } = await startServer()
  const { client, player } = await join('ann', 60)
  const { client: bob } = await join('bob')
  const ask = async () => (await client.result(ProtoId.C_301)).result
  expect(await ask()).toBe(codeOf('e_sysopen'))
  player.role.lv = 100

  const before = player.force.maxHp
  expect(await ask()).toBe(0)
  expect(player.force.maxHp).toBeGreaterThan(before)
  // after the life that comes with it
  await bob.next(ProtoId.S_603)
  expect((await bob.next(ProtoId.S_603)).list).toEqual([{ att: ATT.net_zslevel, text: '1' }])

  expect(await ask()).toBe(codeOf('e_item'))
  for (let star = 1; star < 10; star++) {
    const [[id, count] = ['', 0]] = row('ZhuanShengCfg', star)?.needItem ?? []
    give(player, id, count)
    expect([await ask(), countOf(player, id)]).toEqual([0, 0])
  }
  expect(server.game.gather('record', player)).toMatchObject({ zhuanShengLv: 2, zhuanShengStar: 10 })

  // nobody runs far ahead of the level: the text says which one it takes
  player.role.lv = 80
  player.role.reincarnation = 60
  expect(await ask()).toBe(-1)
  player.role.reincarnation = 190
  expect(await ask()).toBe(codeOf('e_max'))
})
