import { expect, test } from 'vitest'
import { relicId, STARS } from '../../content/forging/artifacts'
import { materialOf } from '../../content/materials'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { BAG, countOf, give } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

test('an artifact is awakened and raised for its price, up to the highest star', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  const raise = async (branch: number) => (await ann.result(ProtoId.C_320, { branch })).result
  expect(await raise(1)).toBe(codeOf('e_sysopen'))
  setLevel(player, 150)
  const jade = materialOf('so_xianqi')
  const [[, price] = ['', 0]] = row('XianQiLevelCfg', 1, 0)?.items ?? []
  give(player, jade, price - 1)
  expect(await raise(1)).toBe(codeOf('e_item'))
  expect(await raise(9)).toBe(codeOf('e_param'))
  give(player, jade)
  const { attack, crit } = player.force
  expect(await raise(1)).toBe(0)
  expect(countOf(player, jade)).toBe(0)
  expect(player.role.artifacts).toEqual({ 1: 1 })
  // the artifact gives attack, and its skill two points of critical hits
  expect(player.force.attack[0]).toBeGreaterThan(attack[0])
  expect(player.force.crit - crit).toBe(2)
  player.role.artifacts = { 1: STARS }
  expect(await raise(1)).toBe(codeOf('e_max'))
})

test('relics are worn in a container of their own', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  setLevel(player, 150)
  const life = player.force.maxHp
  give(player, relicId(1, 2))
  const piece = player.role.items?.at(-1)
  const body = { realId: piece?.realId, container: BAG, slot: piece?.currentIndexY, wanted: -1 }
  expect((await ann.result(ProtoId.C_551, body)).result).toBe(0)
  expect(piece?.currentIndexX).toBe(ItemIndex.xianQi)
  expect(piece?.currentIndexY).toBe(2)
  expect(player.force.maxHp > life).toBe(true)
  const { packageItems } = await ann.ask(ProtoId.C_507)
  expect(packageItems.find(({ type }) => type === ItemIndex.xianQi)?.addList).toHaveLength(1)
  const off = { realId: piece?.realId, container: ItemIndex.xianQi, slot: 2 }
  expect((await ann.result(ProtoId.C_552, off)).result).toBe(0)
  expect(player.force.maxHp).toEqual(life)
})
