// Where players find gems (宝石), and buy some materials.
import { gemId, gemKinds, gemLevels } from '../forging/gems'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import { help } from './HelpCfg'

/** The offer of the shop for a system's material. */
const offer = (system: SystemId) =>
  help(materialOf(system), { shopId: `m_${system}`, minLv: systems[system].opens })

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  offer('so_baoshi'),
  offer('so_xianqi'),
  offer('so_shenzhuang1'),
  // gems: the first ground whose boss drops them
  ...gemLevels.flatMap((_, i) =>
    gemKinds.map(({ type }) => {
      const id = gemId(type, i + 1)
      const [land] = groundsWhereBossDrops(id)
      const desc = land ? '首领与精英妖兽身上可得。' : '城中集市偶有出售。'
      return help(id, { minLv: systems.so_baoshi.opens, desc, ...atBoss(land) })
    }),
  ),
])
