import { COST_MONEY_TYPE } from '../../src/config/enums'
import { coins } from '../progression'
import { rows } from '../rows'
import { books } from '../skills'

/** Ten minutes of a hunt, when one first needs a book. */
const price = Math.round(coins(10, 30) / 100) * 100

export default rows(
  'ShopCfg',
  { key: ['shopId'], points: { itemId: 'ItemCfg' } },
  books.map(itemId => ({
    ...{ shopId: itemId, itemId, currPrice: price, itemCount: 1, maxBuyCount: 10 },
    moneyType: COST_MONEY_TYPE.MONEY_ALL,
  })),
)
