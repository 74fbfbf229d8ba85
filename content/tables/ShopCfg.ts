// The first page of the shop (元宝商城): what everybody needs, for coins. Quick buys take the first row that sells an
// item, so single pieces come before packs. `index` orders the page.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import type { ShopGoods } from '../../src/ui/tables'
import { healingBooks } from '../combat/healing'
import { books } from '../combat/skills'
import { potions } from '../drops'
import { ITEM } from '../items/ids'
import { materialOf, soldDaily, systemsWithMaterial } from '../materials'
import { coins, MATERIAL_PER_HOUR } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

/** The pages of the shop, for the column `type`. Each is named after the money that it takes. */
export const SHOP_PAGE = { coins: 1, charms: 2, honour: 5 } as const

type More = Partial<ShopGoods>

/** A rounded price: the coins of a number of minutes of hunting at a level. */
function price(minutes: number, level: number): number {
  const exact = coins(minutes, level)
  const step = exact < 1000 ? 5 : 100
  return Math.ceil(exact / step) * step
}

const goods = (shopId: string, itemId: string, currPrice: number, more: More = {}): ShopGoods => ({
  shopId,
  itemId,
  currPrice,
  itemCount: 1,
  maxBuyCount: 99,
  moneyType: COST_MONEY_TYPE.MONEY_ALL,
  type: SHOP_PAGE.coins,
  isShow: 1,
  ...more,
})

/** A pack of `itemCount` pieces with a discount, once a day. Packs come first on the page. */
const special = (shopId: string, itemId: string, itemCount: number, oldPrice: number): ShopGoods =>
  goods(shopId, itemId, Math.round(oldPrice * 0.8), {
    itemCount,
    oldPrice,
    iconType: 'shop_8zhe',
    maxBuyCount: 1,
    personLimitMaxCount: 1,
    index: 0,
  })

const healing = potions.map(({ id, shopId, from }) => goods(shopId, id, price(0.12, from), { buylv: from }))
const pearl = price(8, 30)
const stone = price(0.3, 1)
const room = price(12, 20)
const book = price(10, 30)

/** The columns of a discount during the first two weeks of a server, when bags are small. */
const cheaperAtFirst = (usual: number): More => ({
  maxBuyCount: 10,
  activityDiscount: ['kf_denglu', Math.round(usual * 0.7)],
})

/**
 * Some of each growing system's material every day. So a player with enough coins can pay for the next step of the
 * system that he likes best, and needn't wait until he has found enough. A piece costs what a player 20 levels above the
 * opening earns while he finds one.
 */
const materialsSold = systemsWithMaterial.map(id => {
  const daily = soldDaily(id)
  return goods(`m_${id}`, materialOf(id), price(60 / MATERIAL_PER_HOUR, systems[id].opens + 20), {
    buylv: systems[id].opens,
    maxBuyCount: Math.max(...daily.map(([, count]) => count)),
    levelLimitCount: daily.map(entry => entry.join(':')).join(),
  })
})

const all = [
  ...healing.slice(0, 1),
  goods('2', ITEM.manaPotion, price(0.12, 1)),
  goods('3', ITEM.homeStone, stone),
  goods('4', ITEM.teleportStone, stone),
  goods('5', ITEM.revivalPearl, pearl),
  ...healing.slice(1),
  ...materialsSold,
  goods('9', ITEM.bagExtension, room, cheaperAtFirst(room)),
  goods('10', ITEM.storageExtension, room, cheaperAtFirst(room)),
  ...books.map(id => goods(id, id, book, { maxBuyCount: 10 })),
  ...healingBooks.map(({ id, from }) => goods(id, id, price(10, from), { buylv: from, maxBuyCount: 1 })),
  special('d1', ITEM.revivalPearl, 5, pearl * 5),
  special('d2', ITEM.teleportStone, 20, stone * 20),
]

export default rows(
  'ShopCfg',
  { key: ['shopId'], references: { itemId: 'ItemCfg' } },
  all.map((row, i) => ({ index: i + 1, ...row })),
)
