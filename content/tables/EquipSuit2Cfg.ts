// The sets that fine pieces (精炼) and bosses' pieces make within a tier. Weapon and clothes differ by job, so they don't
// count.
import { EVERY_JOB } from '../../src/config/enums'
import type { SuitRow } from '../../src/items/sets/tables'
import { grounds } from '../grounds'
import { type Strength, strengthFrom, toAttributes } from '../progression'
import { rows } from '../rows'
import equipment from './EquipCfg'

/** Helmet, necklace, bracelet, ring, belt and boots. */
const slots = [2, 3, 4, 6, 8, 9]

/** What two, four and six pieces give, as a share of everything that equipment gives. */
const families: Record<'EF' | 'EB', Partial<Strength>[]> = {
  EF: [{ hp: 0.02 }, { armour: 0.05 }, { hp: 0.04 }],
  EB: [{ attack: 0.015 }, {}, { attack: 0.03 }],
}
/** The additional attribute that two, four and six pieces give. */
const extraAttributes = {
  EF: [[], ['kangBaoJi', '0.01'], ['baoJiMianShangRate', '0.05']],
  EB: [[], ['baoJiRate', '0.01'], ['qieGeDamageLv', '0.03']],
} as const

const rowsById = new Map(equipment.entries)

function stages(make: keyof typeof families, tier: number): SuitRow[] {
  const equips = slots.map(slot => `${make}${tier}${EVERY_JOB}${slot}`)
  const [helmet] = equips.map(id => rowsById.get(id))
  if (!helmet) return []
  const name = helmet.name.replace('头盔', '')
  const middleOfTier = (helmet.needLv ?? 1) + 5
  const worth = strengthFrom('gear', middleOfTier)
  return families[make].map((part, i): SuitRow => {
    const { hp = 0, attack = 0, armour = 0 } = part
    const [ids, values] = toAttributes({
      hp: Math.ceil(worth.hp * hp),
      attack: Math.ceil(worth.attack * attack),
      armour: Math.ceil(worth.armour * armour),
    })
    const given = ids.flatMap((id, n) => {
      const [least, most = least] = values[n]?.split(',') ?? []
      return Number(most) ? [[id, least === most ? least : `${least},${most}`] as const] : []
    })
    const [extra, extraValue] = extraAttributes[make][i] ?? []
    if (extra) given.push([extra, extraValue ?? ''])
    return {
      id: `${make}${tier}_${i}`,
      family: make,
      equipLevel: tier,
      equips,
      lineCount: 2,
      taozhuangzongcheng: `[${name}套装]`,
      name: `${(i + 1) * 2}件`,
      suitType: (i + 1) * 2,
      magic: given.map(([id]) => id),
      magicPars: given.map(([, value]) => value),
      // only the last stage has the note
      ...(i === 2 && { desc: '同类套装只取最高的一套' }),
    }
  })
}

export default rows(
  'EquipSuit2Cfg',
  { references: { equips: 'EquipCfg' } },
  grounds.flatMap((_, i) => [...stages('EF', i + 1), ...stages('EB', i + 1)]),
)
