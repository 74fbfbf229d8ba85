// The bead that feeds the holy beasts (驯兽灵珠), sold for charms.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { PEARL } from '../tracks/holyBeast'
import { SHOP_PAGE } from './ShopCfg'

export default rows('ShopCfg', { key: ['shopId'], references: { itemId: 'ItemCfg' } }, [
  {
    // the window of the holy beasts knows this id
    shopId: 'S2_302701',
    itemId: PEARL.id,
    itemCount: 1,
    currPrice: charms(50),
    maxBuyCount: 2,
    personLimitMaxCount: 2,
    moneyType: COST_MONEY_TYPE.GOLD_ALL,
    type: SHOP_PAGE.charms,
    isShow: 1,
    buylv: systems.so_shengshou.opens,
    index: 900,
  },
])
