// The supreme mall (至尊商城): for a week after servers are merged it sells useful items for dragon coins (屠龙币), which
// monsters drop only then.

import type { OpenSvrActiveRow, SubActiveRow } from '../../src/activities/tables'
import { Active_Type, ActivityConst } from '../../src/config/enums'
import type { MallRow } from '../../src/shop/tables'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { boxOf } from '../drops'
import { ITEM } from '../items/ids'
import { materialOf, systemsWithMaterial } from '../materials'
import { MATERIAL_PER_HOUR } from '../progression'
import { fromLevel } from '../systems'
import { DRAGON_COIN } from '../tables/ItemCfg.mall'

/** Stands for no limit. */
const NONE = -1
const { openType, openPars } = fromLevel('so_kfhuodong')

export const mall: OpenSvrActiveRow = {
  id: 'hf_shangcheng',
  hdId: ActivityConst.ACTIVITY_ID,
  activeName: '至尊商城',
  iconLeft: 'shop',
  index: 90,
  desc: '两城合一，各处妖兽皆携屠龙币。七日之内，可在此兑换珍宝，过期不候。',
  type: Active_Type.merageSvr,
  showTime: 1,
  endTime: 7 * 24,
  openType,
  openPars,
  viewId: PANEL_ID.ZhiZunShangChengView,
}

/** Drops: an ordinary monster's chance in percent for one coin, and the number of coins that each boss drops. */
export const coinDrops = { chance: 4, bossCoins: 5 }

type Limit = Pick<MallRow, 'everyCount' | 'liftCount'>
const daily = (everyCount: number): Limit => ({ everyCount, liftCount: NONE })
const ever = (liftCount: number): Limit => ({ everyCount: NONE, liftCount })

/** The offers: the item and its count, the price in dragon coins, and how often it can be bought. */
const list: [item: string, count: number, dragonCoins: number, limit: Limit][] = [
  [boxOf(12), 1, 60, ever(2)],
  [boxOf(10), 1, 40, ever(3)],
  [boxOf(8), 1, 25, ever(3)],
  [ITEM.bagExtension, 1, 15, ever(3)],
  [ITEM.insightPill, 5, 5, daily(2)],
  [ITEM.revivalPearl, 2, 8, daily(3)],
  // materials: as many as an hour of hunting brings, for fewer dragon coins than that hour brings
  ...systemsWithMaterial.map((id): [string, number, number, Limit] => [
    materialOf(id),
    MATERIAL_PER_HOUR,
    20,
    daily(2),
  ]),
  [ITEM.purse, 1, 2, daily(20)],
]

export const offers = list.map(
  ([itemId, count, costCount, limit], sort): MallRow => ({
    heFuCount: 1,
    itemId,
    count,
    costItemId: DRAGON_COIN,
    costCount,
    sort,
    openDay: 1,
    zsLv: 0,
    ...limit,
  }),
)

/** The offers again, as rows of the activity that sells them. */
export const sales = offers.map(
  ({ itemId, count, costItemId, costCount, everyCount, liftCount, openDay, zsLv }): SubActiveRow => ({
    pid: mall.id,
    id: itemId,
    awardMagicPars: [[itemId, count]],
    conditionMagic: 'buyByThing',
    conditionMagicPars: [[costItemId, costCount]],
    showCondition: `${openDay},${zsLv}`,
    ...(everyCount > 0 && { personDayCount: everyCount }),
    ...(liftCount > 0 && { personCount: liftCount }),
  }),
)
