// The order that allows one more soul to be refined (炼化令), sold for charms. The codex leads to it.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { REFINING } from '../cultivation/codex'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

export default rows('ShopCfg', { key: ['shopId'], references: { itemId: 'ItemCfg' } }, [
  {
    shopId: REFINING,
    itemId: REFINING,
    itemCount: 1,
    currPrice: charms(5),
    maxBuyCount: 5,
    personLimitMaxCount: 5,
    moneyType: COST_MONEY_TYPE.GOLD_ALL,
    type: SHOP_PAGE.charms,
    isShow: 1,
    buylv: systems.so_tujian.opens,
    index: 901,
  },
])
