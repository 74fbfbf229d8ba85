import { COST_MONEY_TYPE } from '../../src/config/enums'
import { rows } from '../rows'

const goods = (shopId: string, itemId: string, currPrice: number) => ({
  ...{ shopId, itemId, currPrice, itemCount: 1, maxBuyCount: 99 },
  moneyType: COST_MONEY_TYPE.MONEY_ALL,
})

export default rows('ShopCfg', { key: ['shopId'], points: { itemId: 'ItemCfg' } }, [
  goods('1', '290001', 30),
  goods('2', '290101', 40),
  goods('3', '290201', 50),
  goods('4', '290302', 80),
  goods('5', '20021', 2000),
])
