import { expect, test } from 'vitest'
import { ZHAOHUANGULONG } from '../../src/config/constants'
import { JOB } from '../../src/config/enums'
import { atLevel, learn, SKILL, startFight } from '../trials/fight.fixture'
import type { Monster } from './Monster'

const SUMMON_TIGER = SKILL.summonTiger
const SUMMON_DRAGON = `${ZHAOHUANGULONG}001`

test('a summoned dragon replaces the tiger, is 1.5 times as strong, and grows with the skill’s level', async () => {
  const { player, gm, use, clock } = await startFight(JOB.DAOSHI)
  const summon = async (skill: string, level: number) => {
    // the cooldown of the last summoning ends
    clock.time += 20_000
    learn(player, skill, level)
    player.mp = player.force.maxMp
    use(atLevel(skill, level))
    await gm.quiet()
    return player.summon as Monster
  }
  const tiger = await summon(SUMMON_TIGER, 1)
  const dragon = await summon(SUMMON_DRAGON, 1)
  const grownDragon = await summon(SUMMON_DRAGON, 6)
  expect(tiger.region).toBeUndefined()
  expect(dragon.region).toBeUndefined()
  expect(grownDragon.row.name).toBe('骨龙')
  const attackOf = ({ force }: Monster) => force.attack[1]
  expect(attackOf(dragon) / attackOf(tiger)).toBe(1.5)
  expect(attackOf(grownDragon) / attackOf(dragon)).toBe(1.5)
})
