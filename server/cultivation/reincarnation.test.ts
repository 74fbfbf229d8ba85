import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { countOf, give } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

test('ten paid stars bring another rebirth, which is shown to others and at the next login', async () => {
  const { join, server } = await startServer()
  const { client, player } = await join('ann', 60)
  const { client: bob } = await join('bob')
  const gainStar = async () => (await client.result(ProtoId.C_301)).result
  expect(await gainStar()).toBe(codeOf('e_sysopen'))
  player.role.lv = 100

  const before = player.force.maxHp
  // the first star is free, and counts as the first rebirth
  expect(await gainStar()).toBe(0)
  expect(player.force.maxHp).toBeGreaterThan(before)
  // the first of the two messages has the new maximum of life
  await bob.next(ProtoId.S_603)
  expect((await bob.next(ProtoId.S_603)).list).toEqual([{ att: ATT.net_zslevel, text: '1' }])

  expect(await gainStar()).toBe(codeOf('e_item'))
  for (let star = 1; star < 10; star++) {
    const [[id, count] = ['', 0]] = findRow('ZhuanShengCfg', star)?.needItem ?? []
    give(player, id, count)
    expect(await gainStar()).toBe(0)
    expect(countOf(player, id)).toBe(0)
  }
  expect(server.game.gather('record', player)).toMatchObject({ zhuanShengLv: 2, zhuanShengStar: 10 })

  // later stars need a higher player level, which the refusal names
  player.role.lv = 80
  player.role.reincarnation = 60
  expect(await gainStar()).toBe(REFUSED_WITH_DETAILS)
  const HIGHEST = 190
  player.role.reincarnation = HIGHEST
  expect(await gainStar()).toBe(codeOf('e_max'))
})
