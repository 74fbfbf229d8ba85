import { expect, test } from 'vitest'
import { GUARD, WHIRL } from '../../content/items/handy'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { BAG, countOf, give } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'
import { entrance } from '../world/maps'
import { travel } from '../world/travel'

test("talismans work against monsters, but can't be used while the player fights another one", async () => {
  const { join } = await startServer()
  const { client, player } = await join('ann', 60)
  const { player: other } = await join('ben', 60)
  // outside of the city, where players can be harmed
  for (const each of [player, other]) travel(each, entrance('m1021'))
  player.role.items = []
  for (const { id } of [WHIRL, GUARD]) give(player, id, 2)
  const use = async (id: string) => {
    const item = player.role.items?.find(each => each.id === id)
    const body = { container: BAG, slot: item?.currentIndexY, realId: item?.realId }
    return (await client.result(ProtoId.C_502, body)).result
  }
  expect(await use(WHIRL.id)).toBe(0)
  expect(await use(GUARD.id)).toBe(0)
  expect(await use(GUARD.id)).toBe(codeOf('e_cd'))
  const { buffs } = player
  // monsters don't see the whirlwind, players do
  expect(buffs.isInvisible).toBe(true)
  expect(buffs.isFigureHidden).toBe(false)
  expect(buffs.unshielded).toBeCloseTo(1 - GUARD.shield)
  // each shield stops its share of what the other one lets through, so the two don't add up
  const mageShield = 'FS_MoFaDun'
  buffs.add(mageShield, 1_000, player)
  const throughMageShield = 1 - (findRow('BuffCfg', mageShield)?.shield ?? 0)
  expect(buffs.unshielded).toBeCloseTo(throughMageShield * (1 - GUARD.shield))
  // an attack makes the player visible again
  buffs.unveil()
  expect(buffs.has(WHIRL.buff)).toBe(false)
  expect(buffs.has(GUARD.buff)).toBe(true)

  // now the player fights another one
  player.readyAt.clear()
  player.suffer(1, other)
  expect(await use(WHIRL.id)).toBe(codeOf('e_duel_item'))
  expect(countOf(player, WHIRL.id)).toBe(1)
})
