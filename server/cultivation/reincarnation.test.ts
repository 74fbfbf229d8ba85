import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { countOf, give } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

async function start() {
  const { join, server } = await startServer()
  const { client, player } = await join('ann', 100)
  const gainStar = async () => (await client.result(ProtoId.C_301)).result
  return { join, server, player, gainStar }
}

test('the first star is free, and brings the first rebirth, which players nearby see', async () => {
  const { join, player, gainStar } = await start()
  const { client: bob } = await join('bob')
  player.role.lv = 60
  expect(await gainStar()).toBe(codeOf('e_sysopen'))
  player.role.lv = 100
  const before = player.force.maxHp
  expect(await gainStar()).toBe(0)
  expect(player.force.maxHp).toBeGreaterThan(before)
  // the first of the two messages has the new maximum of life
  await bob.next(ProtoId.S_603)
  expect((await bob.next(ProtoId.S_603)).list).toEqual([{ att: ATT.net_zslevel, text: '1' }])
})

test('each further star costs its material, and the tenth one brings the second rebirth', async () => {
  const { server, player, gainStar } = await start()
  player.role.reincarnation = 1
  expect(await gainStar()).toBe(codeOf('e_item'))
  for (let star = 1; star < 10; star++) {
    const [[id, count] = ['', 0]] = findRow('ZhuanShengCfg', star)?.needItem ?? []
    give(player, id, count)
    expect(await gainStar()).toBe(0)
    expect(countOf(player, id)).toBe(0)
  }
  expect(server.game.gather('record', player)).toMatchObject({ zhuanShengLv: 2, zhuanShengStar: 10 })
})

test('refuses a star that needs a higher player level, and more stars than there are', async () => {
  const { player, gainStar } = await start()
  player.role.reincarnation = 60
  // the refusal names the level
  expect(await gainStar()).toBe(REFUSED_WITH_DETAILS)
  const HIGHEST = 190
  player.role.reincarnation = HIGHEST
  expect(await gainStar()).toBe(codeOf('e_max'))
})
