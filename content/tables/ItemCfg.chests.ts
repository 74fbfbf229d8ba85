import { COST_MONEY_TYPE } from '../../src/config/enums'
import { type Chest, chests, KEY } from '../activities/chests'
import { rows } from '../rows'
import { item, POTION } from './ItemCfg'
import shop from './ShopCfg'
import forCharms from './ShopCfg.charms'

const goods = [...shop.entries, ...forCharms.entries].map(([, row]) => row)
const purses = { spendMoney: COST_MONEY_TYPE.MONEY_ALL, spendGold: COST_MONEY_TYPE.GOLD_ALL }

/** What the shops take for one of it. */
function soldFor(id: string, pays: Chest['pays']): number {
  const offer = goods.find(({ itemId, moneyType }) => String(itemId) === id && moneyType === purses[pays])
  if (!offer) throw new Error(`no shop sells ${id}, so the chest with it has no price`)
  return offer.currPrice / offer.itemCount
}

const round = (price: number): number => (price < 1000 ? Math.ceil(price) : Math.ceil(price / 100) * 100)

const USUAL = '箱上有锁，付得起开锁之资，便可尽取箱中之物。'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  chests.map(({ id, name, icon, quality, from, pays, things, isSmall, desc = USUAL }) => {
    const usual = things.reduce((sum, [thing, count]) => sum + soldFor(thing, pays) * count, 0)
    return item(id, name, icon, {
      quality,
      typeMain: POTION,
      canUse: 1,
      classify: 104,
      needJob: 3,
      needLv: from,
      showPoint: 1,
      useAttr: [isSmall ? 'M_TianJiaSpendItem' : 'M_AddSpendItem'],
      useAttrPars: [pays, round(usual * KEY), round(usual), ...things.map(thing => thing.join())],
      desc,
      getWay: '各地强敌与首领皆有机会掉落。',
    })
  }),
)
