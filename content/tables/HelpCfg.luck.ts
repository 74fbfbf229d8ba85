// Where players buy lucky oil (幸运油).
import { OIL } from '../items/luck'
import { rows } from '../rows'
import { help } from './HelpCfg'

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(OIL, { shopId: 'c_oil' }),
])
