import { expect, test } from 'vitest'
import { row } from '../tables'

/** What a belt gives, by its id. */
const life = (id: string): number => {
  const gear = row('EquipCfg', id)
  if (gear?.mainAttr_2 !== 'hpValue') throw new Error(`${id} gives ${gear?.mainAttr_2}`)
  return Number(gear.mainAttr_2Pars)
}
const belts = Array.from({ length: 25 }, (_, i) => ['E', 'EF', 'EB'].map(make => `${make}${i + 1}38`))

test('whoever wears what ranks higher is hardly ever weaker for it', () => {
  const ranked = belts
    .flat()
    .map(id => ({ id, rank: row('EquipCfg', id)?.itemLv ?? 0, life: life(id) }))
    .sort((a, b) => a.rank - b.rank)
  const weaker = ranked.slice(1).filter((belt, i) => belt.life < (ranked[i]?.life ?? 0) * 0.97)
  expect(weaker).toEqual([])
})

test('what a boss wore is worth the fight: a fifth more than fine gear, and more than plain gear of the next land', () => {
  for (const [i, [, fine = '', boss = '']] of belts.entries()) {
    expect(life(boss) / life(fine), boss).toBeGreaterThan(1.18)
    const [next] = belts[i + 1] ?? []
    if (i >= 3 && next) expect(life(boss), boss).toBeGreaterThan(life(next))
  }
})
