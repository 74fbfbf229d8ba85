// The third page of the shop (荣誉商城), which sells for honour.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { honourFor } from '../bosses/secretRealms'
import { boxOf } from '../drops'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

const { opens } = systems.so_rongyu

/** 称号·秘境猎王 */
const TITLE = '300512'

interface Offer extends Partial<ShopGoods> {
  /** The price in minutes of hunting. */
  minutes: number
}
const goods = (itemId: string, { itemCount = 1, minutes, ...columns }: Offer): Omit<ShopGoods, 'index'> => ({
  shopId: `ch_${itemId}`,
  itemId,
  itemCount,
  currPrice: honourFor(minutes),
  maxBuyCount: 1,
  moneyType: COST_MONEY_TYPE.RONGYU,
  type: SHOP_PAGE.honour,
  isShow: 1,
  buylv: opens,
  ...columns,
})
const daily = (count: number) => ({ personLimitMaxCount: count, maxBuyCount: count })

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  [
    goods(TITLE, { minutes: 600, lifeMaxCount: 1 }),
    goods(materialOf('so_guanghuan'), { itemCount: 10, minutes: 40, ...daily(2) }),
    goods(materialOf('so_chibang'), { itemCount: 10, minutes: 40, ...daily(2) }),
    goods(materialOf('so_qianghua'), { itemCount: 10, minutes: 40, ...daily(2) }),
    ...[12, 15, 18, 21, 24].map(tier =>
      goods(boxOf(tier), { minutes: 25, buylv: (tier - 1) * 10, ...daily(2) }),
    ),
    goods(ITEM.insightPill, { itemCount: 5, minutes: 5, ...daily(4) }),
  ].map((row, i) => ({ index: 60 + i, ...row })),
)
