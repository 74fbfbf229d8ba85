import { materialOf } from '../materials'
import { rows } from '../rows'

const sand = materialOf('so_baoshi')

export default rows('HelpCfg', { points: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  { id: sand, showId: sand, shopId: 'sand', minLv: 35, maxLv: 999 },
])
