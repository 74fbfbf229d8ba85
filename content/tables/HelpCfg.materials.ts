// Where players find the materials of growing systems: all monsters drop them, and the shop sells some each day.
import { materialOf, systemsWithMaterial } from '../materials'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'
import { wayToAnyMonster } from '../world/helps'
import { help } from './HelpCfg'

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
  systemsWithMaterial
    .filter(system => !others.includes(system))
    .map(system =>
      help(materialOf(system), {
        shopId: `m_${system}`,
        minLv: systems[system].opens,
        getWay1: wayToAnyMonster,
      }),
    ),
)
