import { expect, test } from 'vitest'
import { make } from '../bag'
import { startServer } from '../client.fixture'

test('gear that belongs together gives more, of each kind only what the highest set gives', async () => {
  const { server, play } = await startServer()
  const { id } = await play('ann')
  const player = server.game.players.get(id)
  if (!player) throw new Error('not in the world')
  const slots = [2, 3, 4, 6, 8, 9]
  const wear = (...ids: string[]) => {
    player.role.items = ids.map((id, i) => make(player, id, 1, 2, slots[i] ?? 0))
    player.weigh()
    return player.force
  }
  const boss = (tier: number, count = 6) => slots.slice(0, count).map(slot => `EB${tier}3${slot}`)

  const five = wear(...boss(5, 5)).crit
  // four of six make the critical hits more frequent, three don't
  expect([five - wear(...boss(5, 3)).crit, wear(...boss(5, 4)).crit - five]).toEqual([1, 0])
  // better pieces of another set count for this one, and don't add a second time
  const mixed = wear(...boss(5, 3), ...slots.slice(3).map(slot => `EB63${slot}`))
  expect(mixed.crit).toBe(five)
  expect(wear(...boss(6)).crit).toBe(five)
})
