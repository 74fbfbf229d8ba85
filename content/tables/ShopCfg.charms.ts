import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { charts } from '../bosses/charts'
import { boxOf } from '../drops'
import { LUCK_BOX, LUCKS } from '../items/boxes'
import { ITEM } from '../items/ids'
import { OIL } from '../items/luck'
import { pills, WORKS } from '../items/pills'
import { materials } from '../materials'
import { charms } from '../progression'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'

// What saves time, for charms: the bowl, errands and bosses give some each day to everybody, so one chooses each day.
const goods = (
  shopId: string,
  itemId: string,
  itemCount: number,
  /** What finding it would take. */
  minutes: number,
  more: Partial<ShopGoods> = {},
): ShopGoods => ({
  shopId,
  itemId,
  itemCount,
  currPrice: charms(minutes),
  maxBuyCount: 10,
  moneyType: COST_MONEY_TYPE.GOLD_ALL,
  type: 2,
  isShow: 1,
  ...more,
})
const daily = (count: number) => ({ personLimitMaxCount: count, maxBuyCount: count })

/** A day's findings of what a system feeds on, once a day. */
const PACK = 10
const materialsSold = (Object.keys(materials) as SystemId[])
  .filter(id => systems[id].built)
  .map(id => goods(`cm_${id}`, materials[id]?.id ?? '', PACK, 50, { ...daily(1), buylv: systems[id].opens }))

/** A piece of a boss's gear for every third of its tiers, in case one's luck stays out. */
const boxes = [3, 6, 9, 12, 15, 18, 21, 24].map(tier =>
  goods(`cb_${tier}`, boxOf(tier), 1, 25, { buylv: (tier - 1) * 10, maxBuyCount: 2, personLimitMaxCount: 2 }),
)

/** One chooses the hour in which a pill works, and pays for that. */
const DEAR = 1.25

const all = [
  // a welcome for the first hundred
  goods('c_first', boxOf(2), 1, 10, {
    oldPrice: charms(25),
    serverLimitMaxCount: 100,
    lifeMaxCount: 1,
    maxBuyCount: 1,
  }),
  goods('c_room', ITEM.bagExtension, 1, 6, { oldPrice: charms(12), lifeMaxCount: 4, maxBuyCount: 4 }),
  goods('c_luck', LUCK_BOX, 1, 18, { oldPrice: charms(26), lifeMaxCount: LUCKS, maxBuyCount: LUCKS }),
  goods('c_exp', ITEM.insightPill, 10, 10, daily(1)),
  ...pills.map(({ id, factor }) => goods(`c_pill${factor}`, id, 1, WORKS * (factor - 1) * DEAR, daily(1))),
  goods('c_purse', ITEM.purse, 5, 10, daily(3)),
  goods('c_pearl', ITEM.revivalPearl, 3, 10, daily(2)),
  ...charts.map(({ id, from }) => goods(`cc_${id}`, id, 1, 30, { ...daily(1), buylv: from })),
  goods('c_oil', OIL, 1, 12, { ...daily(3), buylv: 30 }),
  ...materialsSold,
  ...boxes,
]

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  all.map((row, index) => ({ index, ...row })),
)
