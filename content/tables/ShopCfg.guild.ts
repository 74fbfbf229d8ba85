import { COST_MONEY_TYPE } from '../../src/config/enums'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

export default rows('ShopCfg', { key: ['shopId'], points: { itemId: 'ItemCfg' } }, [
  {
    ...{ shopId: 'S2_290901', itemId: '290901', itemCount: 1, currPrice: charms(15), maxBuyCount: 1 },
    ...{
      moneyType: COST_MONEY_TYPE.GOLD_ALL,
      type: 2,
      isShow: 1,
      index: 50,
      buylv: systems.so_hanghui.opens,
    },
  },
])
