import { expect, test } from 'vitest'
import { JOB } from '../../src/config/enums'
import { fight } from '../trials/fight.fixture'
import type { Monster } from './Monster'

test('the dragon takes the place of the tiger, is stronger, and grows with the skill', async () => {
  const { player, gm, use, clock } = await fight(JOB.DAOSHI)
  const call = async (skill: number, lv: number) => {
    clock.time += 20_000
    player.role.skills = { ...player.role.skills, [skill]: { lv, exp: 0 } }
    player.mp = player.force.maxMp
    use(`${skill}00${lv}`)
    await gm.quiet()
    return player.summon as Monster
  }
  const tiger = await call(12040, 1)
  const [dragon, grown] = [await call(12070, 1), await call(12070, 6)]
  expect([tiger.region, dragon.region, grown.row.id]).toEqual([undefined, undefined, 'Zh100105'])
  const [first, second, third] = [tiger, dragon, grown].map(({ force }) => force.attack[1]) as number[]
  expect([(second ?? 0) / (first ?? 1), (third ?? 0) / (second ?? 1)]).toEqual([1.5, 1.5])
})
