import { materialOf } from '../materials'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'

/** What the shop sells of a system's material. */
const help = (system: SystemId) => {
  const id = materialOf(system)
  return { id, showId: id, shopId: `m_${system}`, minLv: systems[system].opens, maxLv: 999 }
}

export default rows('HelpCfg', { points: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help('so_baoshi'),
  help('so_xianqi'),
  help('so_shenzhuang1'),
])
