// The second page of the shop (灵符商城): what saves time, for charms. Everybody gets some charms each day, so that he
// can choose something.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { charts } from '../bosses/charts'
import { boxOf } from '../drops'
import { LUCK_BOX, LUCK_BOX_LIMIT } from '../items/boxes'
import { ITEM } from '../items/ids'
import { OIL } from '../items/luck'
import { PILL_MINUTES, pills } from '../items/pills'
import { materialOf, systemsWithMaterial } from '../materials'
import { charms } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

interface Offer extends Partial<ShopGoods> {
  /** The price in minutes of hunting. */
  minutes: number
}
const goods = (shopId: string, itemId: string, { itemCount = 1, minutes, ...columns }: Offer): ShopGoods => ({
  shopId,
  itemId,
  itemCount,
  currPrice: charms(minutes),
  maxBuyCount: 10,
  moneyType: COST_MONEY_TYPE.GOLD_ALL,
  type: SHOP_PAGE.charms,
  isShow: 1,
  ...columns,
})
const daily = (count: number) => ({ personLimitMaxCount: count, maxBuyCount: count })

/** The pieces in a pack of a system's material, which a player can buy once a day. */
const PACK = 10
const materialsSold = systemsWithMaterial.map(id =>
  goods(`cm_${id}`, materialOf(id), {
    itemCount: PACK,
    minutes: 50,
    ...daily(1),
    buylv: systems[id].opens,
  }),
)

/** Boxes with a boss's equipment for every third tier, for players who have had no luck. */
const boxes = [3, 6, 9, 12, 15, 18, 21, 24].map(tier =>
  goods(`cb_${tier}`, boxOf(tier), {
    minutes: 25,
    buylv: (tier - 1) * 10,
    maxBuyCount: 2,
    personLimitMaxCount: 2,
  }),
)

/** Pills cost more than an hour's gain, since a player can choose his best hour for them. */
const PILL_FACTOR = 1.25

const all = [
  // for the first hundred buyers on a server
  goods('c_first', boxOf(2), {
    minutes: 10,
    oldPrice: charms(25),
    serverLimitMaxCount: 100,
    lifeMaxCount: 1,
    maxBuyCount: 1,
  }),
  goods('c_room', ITEM.bagExtension, { minutes: 6, oldPrice: charms(12), lifeMaxCount: 4, maxBuyCount: 4 }),
  goods('c_luck', LUCK_BOX, {
    minutes: 18,
    oldPrice: charms(26),
    lifeMaxCount: LUCK_BOX_LIMIT,
    maxBuyCount: LUCK_BOX_LIMIT,
  }),
  goods('c_exp', ITEM.insightPill, { itemCount: 10, minutes: 10, ...daily(1) }),
  ...pills.map(({ id, factor }) =>
    goods(`c_pill${factor}`, id, { minutes: PILL_MINUTES * (factor - 1) * PILL_FACTOR, ...daily(1) }),
  ),
  goods('c_purse', ITEM.purse, { itemCount: 5, minutes: 10, ...daily(3) }),
  goods('c_pearl', ITEM.revivalPearl, { itemCount: 3, minutes: 10, ...daily(2) }),
  ...charts.map(({ id, from }) => goods(`cc_${id}`, id, { minutes: 30, ...daily(1), buylv: from })),
  goods('c_oil', OIL, { minutes: 12, ...daily(3), buylv: 30 }),
  ...materialsSold,
  ...boxes,
]

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  all.map((row, index) => ({ index, ...row })),
)
