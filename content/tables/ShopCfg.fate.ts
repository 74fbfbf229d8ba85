// The stones of heaven (补天神石), sold for charms, since players only find them during an activity. The window of the
// palaces of fate leads here.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { ITEM_ID } from '../../src/items/things/ItemConst'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

/** The price of a stone in minutes of hunting. */
const MINUTES = 3
const COUNT = 5

export default rows('ShopCfg', { key: ['shopId'], references: { itemId: 'ItemCfg' } }, [
  {
    shopId: 'cf_stone',
    itemId: ITEM_ID.HDSS_ID,
    itemCount: COUNT,
    currPrice: charms(COUNT * MINUTES),
    maxBuyCount: 4,
    personLimitMaxCount: 4,
    moneyType: COST_MONEY_TYPE.GOLD_ALL,
    type: SHOP_PAGE.charms,
    isShow: 1,
    buylv: systems.so_nitiangaiming.opens,
    index: 903,
  },
])
