// What a piece of gear has beyond its kind: the better ones differ from each other, and are worth a second look.
import type { RandomMagic } from '../../protocol/codec'
import { EquipMagicType, type JOB } from '../../src/config/enums'
import type { EquipRow } from '../../src/items/tables'
import { rollStar } from '../cultivation/constellations'
import { gearFrom } from '../progression'
import { gearSets } from './sets'

/** The part of all gear's worth that one of these attributes has, in the middle. */
const PART = 0.03

type Roll = readonly [attribute: string, value: number]

/** What may be added to a found piece. */
function choices({ needLv = 1 }: EquipRow, job: JOB): Roll[] {
  const { hp, attack, armour } = gearFrom(needLv)
  return [
    ['hpValue', hp * PART],
    [['pAttackValue', 'mAttackValue', 'dAttackValue'][job] ?? '', attack * PART],
    ['pDefenseValue', armour * PART * 2],
    ['mDefenseValue', armour * PART * 2],
    ['baoJiRate', 0.01],
    ['mingZhongValue', 1.5],
    ['shanBiValue', 1],
  ]
}

/** What a piece has beyond its kind, for that profession: 1 for each attribute that is neither weak nor strong. */
export function rolledWorth(gear: EquipRow, job: JOB, rolls: readonly RandomMagic[]): number {
  const usual = new Map(choices(gear, job))
  return rolls.reduce((sum, { attribute, amount }) => {
    const value = usual.get(attribute)
    return sum + (value ? Number(amount) / value : 0)
  }, 0)
}

/** As many different attributes as the piece has room for, each between half and one and a half of its worth. */
export function rollGear(gear: EquipRow, job: JOB, random: () => number): RandomMagic[] {
  const told = (attribute: string, amount: string): RandomMagic => ({
    type: EquipMagicType.EquipXingxiuMagic,
    attribute,
    amount,
  })
  if (gear.otherIndex === gearSets.stars.place)
    // what lies in the dust has nothing of its own before one has seen it
    return gear.quality ? rollStar(gear, job, random).map(roll => told(...roll)) : []
  const open = choices(gear, job)
  return Array.from({ length: Math.min(gear.rolls ?? 0, open.length) }, () => {
    const [[attribute, value] = ['', 0]] = open.splice(Math.floor(random() * open.length), 1)
    const worth = value * (0.5 + random())
    const text = attribute === 'baoJiRate' ? worth.toFixed(3) : String(Math.max(1, Math.round(worth)))
    return told(attribute, text)
  })
}
