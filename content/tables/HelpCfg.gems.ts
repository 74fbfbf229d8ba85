// Where players find gems (宝石), and buy some materials.
import type { Help } from '../../src/ui/tables'
import { gemId, gemKinds, gemLevels } from '../forging/gems'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'
import { atBoss, groundsWhereBossDrops } from '../world/helps'

/** The offer of the shop for a system's material. */
const help = (system: SystemId): Help => {
  const id = materialOf(system)
  return { id, showId: id, shopId: `m_${system}`, minLv: systems[system].opens, maxLv: 999 }
}

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help('so_baoshi'),
  help('so_xianqi'),
  help('so_shenzhuang1'),
  // gems: the first ground whose boss drops them
  ...gemLevels.flatMap((_, i) =>
    gemKinds.map(({ type }) => {
      const id = gemId(type, i + 1)
      const [land] = groundsWhereBossDrops(id)
      const desc = land ? '首领与精英妖兽身上可得。' : '城中集市偶有出售。'
      return { id, showId: id, minLv: systems.so_baoshi.opens, maxLv: 999, desc, ...atBoss(land) }
    }),
  ),
])
