// Where players find the materials of growing systems: all monsters drop them, and the shop sells some each day.
import type { Help } from '../../src/ui/tables'
import { materialOf, materials } from '../materials'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'
import { wayToAnyMonster } from '../world/helps'

/** The systems whose materials have more detailed help in other files. */
const others: readonly SystemId[] = [
  'so_baoshi',
  'so_zbjinjie',
  'so_shenzhuang1',
  'so_xianqi',
  'so_shengshoushan',
]

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  (Object.keys(materials) as SystemId[])
    .filter(system => systems[system].built && !others.includes(system))
    .map((system): Help => {
      const id = materialOf(system)
      return {
        id,
        showId: id,
        shopId: `m_${system}`,
        minLv: systems[system].opens,
        maxLv: 999,
        getWay1: wayToAnyMonster,
      }
    }),
)
