// Clothes, a weapon and a pet for the wardrobe (衣橱), sold for charms.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { priceOf, WARDROBE } from '../character/wardrobe'
import { FASHION_ITEM } from '../items/ids'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

/** 称号·烟雨江南 */
const TITLE = '300511'
/** The items that every player can buy once. */
const goods = [FASHION_ITEM.bridalDress, FASHION_ITEM.umbrella, FASHION_ITEM.moonRabbit, TITLE]

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  goods.map(
    (itemId, i): ShopGoods => ({
      index: 40 + i,
      shopId: `cw_${itemId}`,
      itemId,
      itemCount: 1,
      currPrice: priceOf(itemId),
      moneyType: COST_MONEY_TYPE.GOLD_ALL,
      type: SHOP_PAGE.charms,
      isShow: 1,
      buylv: systems[WARDROBE].opens,
      maxBuyCount: 1,
      lifeMaxCount: 1,
    }),
  ),
)
