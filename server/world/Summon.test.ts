import { expect, test } from 'vitest'
import { JOB } from '../../src/config/enums'
import { startFight } from '../trials/fight.fixture'
import type { Monster } from './Monster'

test('a summoned dragon replaces the tiger, is 1.5 times as strong, and grows with the skill’s level', async () => {
  const { player, gm, use, clock } = await startFight(JOB.DAOSHI)
  const summon = async (skill: number, lv: number) => {
    clock.time += 20_000
    player.role.skills = { ...player.role.skills, [skill]: { lv, exp: 0 } }
    player.mp = player.force.maxMp
    use(`${skill}00${lv}`)
    await gm.quiet()
    return player.summon as Monster
  }
  const tiger = await summon(12040, 1)
  const dragon = await summon(12070, 1)
  const grownDragon = await summon(12070, 6)
  expect(tiger.region).toBeUndefined()
  expect(dragon.region).toBeUndefined()
  expect(grownDragon.row.id).toBe('Zh100105')
  const attackOf = ({ force }: Monster) => force.attack[1]
  expect(attackOf(dragon) / attackOf(tiger)).toBe(1.5)
  expect(attackOf(grownDragon) / attackOf(dragon)).toBe(1.5)
})
