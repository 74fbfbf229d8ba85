import { expect, test } from 'vitest'
import { row } from '../../content/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { makeItem, WORN } from '../base/goods/bag'
import { startServer } from '../client.fixture'

test('sets of gear give bonuses, of each family only that of the highest set', async () => {
  const { server, play } = await startServer()
  const { id } = await play('ann')
  const player = server.game.players.get(id)
  if (!player) throw new Error('not in the world')
  const slots = [2, 3, 4, 6, 8, 9]
  const wear = (...ids: string[]) => {
    player.role.items = ids.map((id, i) => makeItem(player, id, 1, WORN, slots[i] ?? 0))
    player.refreshStrength()
    return player.force
  }
  const boss = (tier: number, count = 6) => slots.slice(0, count).map(slot => `EB${tier}3${slot}`)

  const five = wear(...boss(5, 5)).crit
  // four of six pieces give a chance for critical hits, three don't
  expect(five - wear(...boss(5, 3)).crit).toBe(1)
  expect(wear(...boss(5, 4)).crit - five).toBe(0)
  // better pieces of another set count for this one, but don't give the same bonus again
  const mixed = wear(...boss(5, 3), ...slots.slice(3).map(slot => `EB63${slot}`))
  expect(mixed.crit).toBe(five)
  expect(wear(...boss(6)).crit).toBe(five)
})

test("a piece of heaven's emperor strengthens Pangu's piece in the same slot", async () => {
  const { server, play } = await startServer()
  const { id } = await play('ann')
  const player = server.game.players.get(id)
  if (!player) throw new Error('not in the world')
  const attackWith = (...pieces: string[]) => {
    const containerOf = (id: string) =>
      id.startsWith('TD') ? ItemIndex.tianDiEquip : ItemIndex.panguPageEquip
    player.role.items = pieces.map(id => makeItem(player, id, 1, containerOf(id), Number(id.at(-1))))
    player.refreshStrength()
    return player.force.attack[1]
  }
  const [axe, blade, ring] = ['PG100', 'TD100', 'TD106'] as const
  const [bare, pangu, emperor] = [attackWith(), attackWith(axe), attackWith(blade)]
  const gain = Number(row('EquipCfg', axe)?.mainAttr_0Pars?.toString().split(',')[1])
  expect(pangu - bare).toBe(gain)
  expect(attackWith(axe, blade) - emperor - gain).toBeCloseTo(gain * 0.1, -1)
  expect(attackWith(axe, blade)).toBeGreaterThan(emperor + gain)
  // a piece in another slot isn't strengthened
  expect(attackWith(axe, ring) - attackWith(ring)).toBe(gain)
})
