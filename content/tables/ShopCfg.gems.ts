import { COST_MONEY_TYPE } from '../../src/config/enums'
import { materialOf } from '../materials'
import { coins } from '../progression'
import { rows } from '../rows'

/** A few a day, for whoever lacks the last one. */
export default rows('ShopCfg', { key: ['shopId'], points: { itemId: 'ItemCfg' } }, [
  {
    ...{ shopId: 'sand', itemId: materialOf('so_baoshi'), itemCount: 1, maxBuyCount: 5 },
    ...{ moneyType: COST_MONEY_TYPE.MONEY_ALL, currPrice: Math.round(coins(10, 50) / 100) * 100 },
    personLimitMaxCount: 5,
  },
])
