import { expect, test } from 'vitest'
import { ATTACK_MODE } from '../../src/config/enums'
import { startServer } from '../client.fixture'
import type { Fighter } from '../world/Fighter'
import { wound } from '../world/hits'
import { mayHarm } from '../world/relations'

test('who falls to others three times is left alone until he strikes one, or for ten minutes', async () => {
  const { join, server, clock } = await startServer()
  const [{ player: bad }, { player: ann }, { player: cat }] = [
    await join('bad', 100),
    await join('ann', 100),
    await join('cat', 100),
  ]
  for (const player of [bad, ann, cat]) {
    player.shelteredUntil = 0
    player.role.attackMode = ATTACK_MODE.ALL
  }
  const pass = (seconds: number) => {
    for (let i = 0; i < seconds; i++) {
      clock.time += 1_000
      server.game.turn()
    }
  }
  const falls = (by: Fighter = bad) => {
    wound(by, ann, 1e9)
    ann.revive()
    pass(1)
    return mayHarm(by, ann)
  }
  expect([falls(), falls(cat), falls()]).toEqual([true, true, false])
  expect(mayHarm(cat, ann)).toBe(false)
  // nor does a monster end it
  const wolf = ann.region?.spawn('102101', ann)
  if (!wolf) throw new Error('no wolf')
  expect(falls(wolf)).toBe(true)
  expect(mayHarm(cat, ann)).toBe(false)
  pass(600)
  expect(mayHarm(cat, ann)).toBe(true)

  expect([falls(), falls(), falls()]).toEqual([true, true, false])
  wound(ann, cat, 1)
  expect([mayHarm(bad, ann), mayHarm(cat, ann)]).toEqual([true, true])
  // who has killed without need is anybody's prey
  ann.role.pkValue = 20
  expect([falls(), falls(), falls(), falls()]).toEqual([true, true, true, true])
})
