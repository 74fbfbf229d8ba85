import { expect, test } from 'vitest'
import { findRow } from '../tables'

/** The life that a belt gives, by its id. */
const life = (id: string): number => {
  const gear = findRow('EquipCfg', id)
  if (gear?.mainAttr_2 !== 'hpValue') throw new Error(`${id} gives ${gear?.mainAttr_2}`)
  return Number(gear.mainAttr_2Pars)
}
/** The ends of the ids of belts. */
const BELT = '38'
/** The belts of each tier: an ordinary one, a fine one, and one from a boss. */
const belts = Array.from({ length: 25 }, (_, i) => ['E', 'EF', 'EB'].map(make => `${make}${i + 1}${BELT}`))

test('`itemLv` ranks belts by their life, but for differences of up to 3 %', () => {
  const ranked = belts
    .flat()
    .map(id => ({ id, rank: findRow('EquipCfg', id)?.itemLv ?? 0, life: life(id) }))
    .sort((a, b) => a.rank - b.rank)
  const weaker = ranked.slice(1).filter((belt, i) => belt.life < (ranked[i]?.life ?? 0) * 0.97)
  expect(weaker).toEqual([])
})

test('gear from bosses gives a fifth more than fine gear, and more than ordinary gear of the next tier', () => {
  for (const [i, [, fine = '', boss = '']] of belts.entries()) {
    // a fifth, but for rounding
    expect(life(boss) / life(fine), boss).toBeGreaterThan(1.18)
    const [nextOrdinary] = belts[i + 1] ?? []
    // in the first three tiers life grows faster than that
    if (i >= 3 && nextOrdinary) expect(life(boss), boss).toBeGreaterThan(life(nextOrdinary))
  }
})
