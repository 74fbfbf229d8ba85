// The steel for hidden weapons (千机铁) with a discount, for players who have bought a pack for them (暗器福利).
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { steelSold } from '../activities/plans/weapons'
import { materialOf } from '../materials'
import { charms } from '../progression'
import { rows } from '../rows'
import { SHOP_PAGE } from './ShopCfg'

/** The usual price of a piece of steel in minutes of hunting. */
const MINUTES = 5
/** The price after the discount, as a share of the usual one. */
const DISCOUNTED = 0.8

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg', anqiGiftId: 'AnQiFuLiCfg' } },
  steelSold.map(
    ({ offer, steel, level }, i): ShopGoods => ({
      shopId: `cw_${offer}`,
      anqiGiftId: offer,
      itemId: materialOf('so_anqi'),
      itemCount: steel,
      currPrice: charms(steel * MINUTES * DISCOUNTED),
      oldPrice: charms(steel * MINUTES),
      iconType: 'shop_8zhe',
      moneyType: COST_MONEY_TYPE.GOLD_ALL,
      type: SHOP_PAGE.charms,
      isShow: 1,
      maxBuyCount: 1,
      personLimitMaxCount: 1,
      buylv: level,
      // before everything else on the page
      index: i - steelSold.length,
    }),
  ),
)
