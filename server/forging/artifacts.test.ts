import { expect, test } from 'vitest'
import { relicId, STARS } from '../../content/forging/artifacts'
import { materialOf } from '../../content/materials'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { countOf, give } from '../base/goods/bag'
import { requestToWear } from '../base/goods/bag.fixture'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

test('an artifact is awakened and raised for its price, up to the highest star', async () => {
  const { join } = await startServer()
  const { client: ann, player } = await join('ann')
  const raise = async (artifact: number) => (await ann.result(ProtoId.C_320, { branch: artifact })).result
  expect(await raise(1)).toBe(codeOf('e_sysopen'))
  setLevel(player, 150)
  const jade = materialOf('so_xianqi')
  const [[, price] = ['', 0]] = findRow('XianQiLevelCfg', 1, 0)?.items ?? []
  give(player, jade, price - 1)
  expect(await raise(1)).toBe(codeOf('e_item'))
  const unknownArtifact = 9
  expect(await raise(unknownArtifact)).toBe(codeOf('e_param'))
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
  const { join } = await startServer()
  const { client: ann, player } = await join('ann', 150)
  const lifeBefore = player.force.maxHp
  const slot = 2
  give(player, relicId(1, slot))
  const piece = player.role.items?.at(-1)
  expect((await ann.result(ProtoId.C_551, requestToWear(piece))).result).toBe(0)
  expect(piece?.currentIndexX).toBe(ItemIndex.xianQi)
  expect(piece?.currentIndexY).toBe(slot)
  expect(player.force.maxHp).toBeGreaterThan(lifeBefore)
  const { packageItems } = await ann.ask(ProtoId.C_507)
  expect(packageItems.find(({ type }) => type === ItemIndex.xianQi)?.addList).toHaveLength(1)
  const requestToTakeOff = { realId: piece?.realId, container: ItemIndex.xianQi, slot }
  expect((await ann.result(ProtoId.C_552, requestToTakeOff)).result).toBe(0)
  expect(player.force.maxHp).toEqual(lifeBefore)
})
