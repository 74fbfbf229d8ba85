import type { EquipGemRow } from '../../src/forging/gems/tables'
import { gemId, gemKinds, gemLevels, worthOf } from '../gems'
import { materialOf } from '../materials'
import { type Strength, step } from '../progression'
import { rows } from '../rows'

const WORN = 2
const HIGHEST = gemLevels.length
/** So many gems one raises by a level while others of that level are found. */
const RAISED = 15

const jobs = ['pAttackValue', 'mAttackValue', 'dAttackValue']
/** The attributes that it has any of, with their values. */
function magicsOf({ hp, attack, armour }: Strength): Pick<EquipGemRow, 'magics' | 'magicsPars'> {
  const range = (value: number) => [0.8, 1.2].map(part => Math.max(1, Math.round(value * part))).join()
  const given = [
    ...(hp ? [['hpValue', Math.max(1, Math.round(hp))] as const] : []),
    ...(attack ? jobs.map(job => [job, range(attack)] as const) : []),
    ...(armour ? ['pDefenseValue', 'mDefenseValue'].map(id => [id, range(armour)] as const) : []),
  ]
  return { magics: given.map(([id]) => id), magicsPars: given.map(([, value]) => value) }
}

/** Two of a kind become one that is better. */
function priceOf(type: number, gemLv: number): Pick<EquipGemRow, 'needItem' | 'count' | 'needMoney'> {
  if (gemLv === HIGHEST) return { needItem: [], count: [], needMoney: 0 }
  const { material, coins } = step('so_baoshi', gemLv + 1, HIGHEST)
  return {
    needItem: [gemId(type, gemLv), materialOf('so_baoshi')],
    count: ['1', String(Math.ceil(material / RAISED))],
    needMoney: Math.round(coins / RAISED / 10) * 10,
  }
}

export default rows(
  'EquipGemCfg',
  { key: ['gemId'], points: { gemId: 'ItemCfg', needItem: 'ItemCfg' } },
  gemKinds.flatMap(kind =>
    gemLevels.map((_, i): EquipGemRow => {
      const { type } = kind
      return {
        ...{ gemId: gemId(type, i + 1), weiDu: WORN, gemType: type, gemLv: i + 1 },
        gemPlace: type > 3 ? ['3'] : ['0', '1', '2'],
        ...priceOf(type, i + 1),
        ...magicsOf(worthOf(kind, i + 1)),
      }
    }),
  ),
)
