import { expect, test } from 'vitest'
import { seeded } from '../base/dice'
import { startServer } from '../client.fixture'
import { distance } from '../world/cells'
import { entrance } from '../world/maps'
import { Thing } from '../world/Thing'
import { travel } from '../world/travel'

test('collectibles keep a distance from each other', async () => {
  const { join } = await startServer({ random: seeded(7) })
  const { player } = await join('ann', 10)
  travel(player, entrance('m1021'))
  const things = [...(player.region?.entities.values() ?? [])].filter(entity => entity instanceof Thing)
  expect(things.length).toBeGreaterThan(5)
  const distances = things.flatMap((thing, i) => things.slice(i + 1).map(other => distance(thing, other)))
  expect(Math.min(...distances)).toBeGreaterThan(2)
})
