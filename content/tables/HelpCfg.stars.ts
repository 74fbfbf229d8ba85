// Where players buy the stone that protects pieces of constellations (护星石).
import { GUARD } from '../cultivation/constellations'
import { rows } from '../rows'
import { help } from './HelpCfg'

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(GUARD, { shopId: 'c_guard' }),
])
