import { COST_MONEY_TYPE } from '../../src/config/enums'
import { potions } from '../drops'
import { coins } from '../progression'
import { rows } from '../rows'

const goods = (shopId: string, itemId: string, currPrice: number) => ({
  ...{ shopId, itemId, currPrice, itemCount: 1, maxBuyCount: 99 },
  moneyType: COST_MONEY_TYPE.MONEY_ALL,
})
/** What one earns in so many minutes when one first needs it. */
const price = (minutes: number, level: number) => Math.ceil(coins(minutes, level) / 5) * 5

export default rows('ShopCfg', { key: ['shopId'], points: { itemId: 'ItemCfg' } }, [
  ...potions.map(({ id, shopId, from }) => goods(shopId, id, price(0.12, from))),
  goods('2', '290101', price(0.12, 1)),
  goods('3', '290201', price(0.3, 1)),
  goods('4', '290302', price(0.3, 1)),
  goods('5', '20021', price(8, 30)),
])
