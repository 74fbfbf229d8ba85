// Random attributes of gear: each found piece has some of its own, so that it is worth a second look.
import type { RandomMagic } from '../../protocol/codec'
import { EquipMagicType, type JOB } from '../../src/config/enums'
import type { EquipRow } from '../../src/items/tables'
import { rollStar } from '../cultivation/constellations'
import { gearStrength } from '../progression'
import { gearSets } from './sets'

/** The share of all gear's strength that one random attribute gives on average. */
const AVERAGE_SHARE = 0.03

type Roll = readonly [attribute: string, value: number]

/** The attributes that a found piece may have for a profession, with their average values. */
function choices({ needLv = 1 }: EquipRow, job: JOB): Roll[] {
  const { hp, attack, armour } = gearStrength(needLv)
  return [
    ['hpValue', hp * AVERAGE_SHARE],
    [['pAttackValue', 'mAttackValue', 'dAttackValue'][job] ?? '', attack * AVERAGE_SHARE],
    // twice as much, since it helps against only one of two kinds of damage
    ['pDefenseValue', armour * AVERAGE_SHARE * 2],
    ['mDefenseValue', armour * AVERAGE_SHARE * 2],
    // critical hits, accuracy and dodge
    ['baoJiRate', 0.01],
    ['mingZhongValue', 1.5],
    ['shanBiValue', 1],
  ]
}

/** The worth of a piece's random attributes for a profession: 1 for each attribute of average value. */
export function rolledWorth(gear: EquipRow, job: JOB, rolls: readonly RandomMagic[]): number {
  const usual = new Map(choices(gear, job))
  return rolls.reduce((sum, { attribute, amount }) => {
    const value = usual.get(attribute)
    return sum + (value ? Number(amount) / value : 0)
  }, 0)
}

/** Random attributes, all different, as many as `rolls` says, each between half and one and a half of its average. */
export function rollGear(gear: EquipRow, job: JOB, random: () => number): RandomMagic[] {
  const toMagic = (attribute: string, amount: string): RandomMagic => ({
    // all random attributes of gear have this type, although it is named after star signs
    type: EquipMagicType.EquipXingxiuMagic,
    attribute,
    amount,
  })
  if (gear.otherIndex === gearSets.stars.container)
    // a dusty piece gets its attributes when it is uncovered
    return gear.quality ? rollStar(gear, job, random).map(roll => toMagic(...roll)) : []
  const remaining = choices(gear, job)
  return Array.from({ length: Math.min(gear.rolls ?? 0, remaining.length) }, () => {
    const [[attribute, value] = ['', 0]] = remaining.splice(Math.floor(random() * remaining.length), 1)
    const rolled = value * (0.5 + random())
    const text = attribute === 'baoJiRate' ? rolled.toFixed(3) : String(Math.max(1, Math.round(rolled)))
    return toMagic(attribute, text)
  })
}
