// Where players buy the stone that protects pieces of constellations (护星石).
import { GUARD } from '../cultivation/constellations'
import { rows } from '../rows'

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  { id: GUARD, showId: GUARD, shopId: 'c_guard', minLv: 1, maxLv: 999 },
])
