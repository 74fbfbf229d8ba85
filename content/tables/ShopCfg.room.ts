import { COST_MONEY_TYPE } from '../../src/config/enums'
import { coins } from '../progression'
import { rows } from '../rows'

const goods = (shopId: string, itemId: string, currPrice: number) => ({
  ...{ shopId, itemId, currPrice, itemCount: 1, maxBuyCount: 10 },
  moneyType: COST_MONEY_TYPE.MONEY_ALL,
})

export default rows('ShopCfg', { key: ['shopId'], points: { itemId: 'ItemCfg' } }, [
  goods('9', '290801', Math.round(coins(12, 20) / 100) * 100),
  goods('10', '290802', Math.round(coins(12, 20) / 100) * 100),
])
