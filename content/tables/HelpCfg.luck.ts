// Where players buy lucky oil (幸运油).
import { OIL } from '../items/luck'
import { rows } from '../rows'

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  { id: OIL, showId: OIL, shopId: 'c_oil', minLv: 1, maxLv: 999 },
])
