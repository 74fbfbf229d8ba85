import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { makeItem, WORN } from '../base/goods/bag'
import { startServer } from '../client.fixture'

test('sets of gear give bonuses, of each family only that of the highest set', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  /** The slots of armour and jewellery. */
  const slots = [2, 3, 4, 6, 8, 9]
  const wear = (...ids: string[]) => {
    player.role.items = ids.map((id, i) => makeItem(player, id, 1, WORN, slots[i] ?? 0))
    player.refreshStrength()
    return player.force
  }
  /** Pieces of the set that bosses of a tier drop. The 3 in their ids means: for every class. */
  const bossSet = (tier: number) => slots.map(slot => `EB${tier}3${slot}`)
  const [tier5, tier6] = [bossSet(5), bossSet(6)]

  const withBonus = wear(...tier5.slice(0, 5)).crit
  // four of six pieces give a chance for critical hits, three don't
  expect(withBonus - wear(...tier5.slice(0, 3)).crit).toBe(1)
  expect(wear(...tier5.slice(0, 4)).crit).toBe(withBonus)
  // better pieces of another set count for this one, but don't give the same bonus again
  expect(wear(...tier5.slice(0, 3), ...tier6.slice(3)).crit).toBe(withBonus)
  expect(wear(...tier6).crit).toBe(withBonus)
})

test("a piece of heaven's emperor strengthens Pangu's piece in the same slot", async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  const attackWith = (...pieces: string[]) => {
    const containerOf = (id: string) =>
      id.startsWith('TD') ? ItemIndex.tianDiEquip : ItemIndex.panguPageEquip
    player.role.items = pieces.map(id => makeItem(player, id, 1, containerOf(id), Number(id.at(-1))))
    player.refreshStrength()
    return player.force.attack[1]
  }
  // the last digit is the slot: both axes are in the same one
  const [panguAxe, emperorAxe, emperorRing] = ['PG100', 'TD100', 'TD106'] as const
  // the attack of the piece is a text: "least,most"
  const attack = Number(findRow('EquipCfg', panguAxe)?.mainAttr_0Pars?.toString().split(',')[1])
  expect(attackWith(panguAxe) - attackWith()).toBe(attack)
  // a tenth more, apart from rounding
  const attackInSameSlot = attackWith(panguAxe, emperorAxe) - attackWith(emperorAxe)
  expect(attackInSameSlot - attack).toBeCloseTo(attack * 0.1, -1)
  expect(attackInSameSlot).toBeGreaterThan(attack)
  // a piece in another slot isn't strengthened
  expect(attackWith(panguAxe, emperorRing) - attackWith(emperorRing)).toBe(attack)
})
