// The locked chests (宝箱), which players pay to open.
import { COST_MONEY_TYPE, EVERY_JOB } from '../../src/config/enums'
import { type Chest, chests, KEY_PRICE_SHARE } from '../activities/chests'
import { rows } from '../rows'
import { CATEGORY, item, POTION } from './ItemCfg'
import shop from './ShopCfg'
import forCharms from './ShopCfg.charms'

const offers = [...shop.entries, ...forCharms.entries].map(([, row]) => row)
const purses = { spendMoney: COST_MONEY_TYPE.MONEY_ALL, spendGold: COST_MONEY_TYPE.GOLD_ALL }

/** The shops' price for one piece of an item. */
function soldFor(id: string, payment: Chest['payment']): number {
  const offer = offers.find(({ itemId, moneyType }) => String(itemId) === id && moneyType === purses[payment])
  if (!offer) throw new Error(`no shop sells ${id}, so the chest with it has no price`)
  return offer.currPrice / offer.itemCount
}

const round = (price: number): number => (price < 1000 ? Math.ceil(price) : Math.ceil(price / 100) * 100)

const USUAL_DESC = '箱上有锁，付得起开锁之资，便可尽取箱中之物。'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  chests.map(({ id, name, icon, quality, from, payment, contents, isSmall, desc = USUAL_DESC }) => {
    const shopPrice = contents.reduce((sum, [thing, count]) => sum + soldFor(thing, payment) * count, 0)
    return item(id, name, icon, {
      quality,
      typeMain: POTION,
      canUse: 1,
      classify: CATEGORY.treasure,
      needJob: EVERY_JOB,
      needLv: from,
      useAttr: [isSmall ? 'M_TianJiaSpendItem' : 'M_AddSpendItem'],
      useAttrPars: [
        payment,
        round(shopPrice * KEY_PRICE_SHARE),
        round(shopPrice),
        ...contents.map(thing => thing.join()),
      ],
      desc,
      getWay: '各地强敌与首领皆有机会掉落。',
    })
  }),
)
