// The stone that protects pieces of constellations (护星石), sold for charms.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { GUARD } from '../cultivation/constellations'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

export default rows('ShopCfg', { key: ['shopId'], references: { itemId: 'ItemCfg' } }, [
  {
    shopId: 'c_guard',
    itemId: GUARD,
    itemCount: 1,
    currPrice: charms(6),
    maxBuyCount: 10,
    moneyType: COST_MONEY_TYPE.GOLD_ALL,
    type: SHOP_PAGE.charms,
    isShow: 1,
    buylv: systems.so_xingxiu.opens,
    index: 901,
  },
])
