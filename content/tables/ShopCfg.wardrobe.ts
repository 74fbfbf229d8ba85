import { COST_MONEY_TYPE } from '../../src/config/enums'
import { priceOf, WARDROBE } from '../character/wardrobe'
import { rows } from '../rows'
import { systems } from '../systems'

/** Each can be had once. */
const goods = ['300301', '300401', '300603', '300511']

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  systems[WARDROBE].built
    ? goods.map((itemId, i) => ({
        index: 40 + i,
        shopId: `cw_${itemId}`,
        itemId,
        itemCount: 1,
        currPrice: priceOf(itemId),
        moneyType: COST_MONEY_TYPE.GOLD_ALL,
        type: 2,
        isShow: 1,
        buylv: systems[WARDROBE].opens,
        maxBuyCount: 1,
        lifeMaxCount: 1,
      }))
    : [],
)
