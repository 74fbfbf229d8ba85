import { COST_MONEY_TYPE } from '../../src/config/enums'
import { ITEM_ID } from '../../src/items/things/ItemConst'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

/** What a stone is worth, in minutes of play. */
const WORTH = 3
const COUNT = 5

// Stones of heaven lie where one can't always be. The palaces of fate lead to them.
export default rows('ShopCfg', { key: ['shopId'], references: { itemId: 'ItemCfg' } }, [
  {
    shopId: 'cf_stone',
    itemId: ITEM_ID.HDSS_ID,
    itemCount: COUNT,
    currPrice: charms(COUNT * WORTH),
    maxBuyCount: 4,
    personLimitMaxCount: 4,
    moneyType: COST_MONEY_TYPE.GOLD_ALL,
    type: 2,
    isShow: 1,
    buylv: systems.so_nitiangaiming.opens,
    index: 903,
  },
])
