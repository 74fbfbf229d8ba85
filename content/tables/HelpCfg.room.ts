// Where players buy extensions of bag and storage.
import { ITEM } from '../items/ids'
import { rows } from '../rows'
import { help } from './HelpCfg'

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(ITEM.bagExtension, { shopId: '9' }),
  help(ITEM.storageExtension, { shopId: '10' }),
])
