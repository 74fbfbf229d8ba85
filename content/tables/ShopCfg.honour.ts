// The third page of the shop (荣誉商城), which sells for honour.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { honourFor } from '../bosses/secretRealms'
import { boxOf } from '../drops'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { systems } from '../systems'

const { opens } = systems.so_rongyu

/** 称号·秘境猎王 */
const TITLE = '300512'

const goods = (
  itemId: string,
  itemCount: number,
  /** The price as minutes of hunting. */
  minutes: number,
  more: Partial<ShopGoods>,
): Omit<ShopGoods, 'index'> => ({
  shopId: `ch_${itemId}`,
  itemId,
  itemCount,
  currPrice: honourFor(minutes),
  maxBuyCount: 1,
  moneyType: COST_MONEY_TYPE.RONGYU,
  type: 5,
  isShow: 1,
  buylv: opens,
  ...more,
})
const daily = (count: number) => ({ personLimitMaxCount: count, maxBuyCount: count })

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  [
    goods(TITLE, 1, 600, { lifeMaxCount: 1 }),
    goods(materialOf('so_guanghuan'), 10, 40, daily(2)),
    goods(materialOf('so_chibang'), 10, 40, daily(2)),
    goods(materialOf('so_qianghua'), 10, 40, daily(2)),
    ...[12, 15, 18, 21, 24].map(tier => goods(boxOf(tier), 1, 25, { buylv: (tier - 1) * 10, ...daily(2) })),
    goods(ITEM.insightPill, 5, 5, daily(4)),
  ].map((row, i) => ({ index: 60 + i, ...row })),
)
