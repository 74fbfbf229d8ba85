// Where players buy the stones of heaven (补天神石), which change their fate.
import { ITEM_ID } from '../../src/items/things/ItemConst'
import { rows } from '../rows'
import { systems } from '../systems'
import { help } from './HelpCfg'

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(ITEM_ID.HDSS_ID, { minLv: systems.so_nitiangaiming.opens, desc: '', shopId: 'cf_stone' }),
])
