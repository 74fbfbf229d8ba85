// Where players buy extensions of bag and storage.
import type { Help } from '../../src/ui/tables'
import { ITEM } from '../items/ids'
import { rows } from '../rows'

const help = (showId: string, shopId: string): Help => ({ id: showId, showId, shopId, minLv: 1, maxLv: 999 })

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(ITEM.bagExtension, '9'),
  help(ITEM.storageExtension, '10'),
])
