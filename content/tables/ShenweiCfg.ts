// The levels of divine might (封号), with the price of the next one.
import { pictureOf } from '../character/titles'
import { honours, LEVELS } from '../cultivation/honours'
import { rows } from '../rows'
import divineMight from '../tracks/divineMight'

const honourAt = (lv: number) => honours[Math.min(honours.length, Math.max(1, Math.ceil(lv / LEVELS))) - 1]

export default rows(
  'ShenweiCfg',
  { key: ['lv'], references: { itemIds: 'ItemCfg' } },
  divineMight.rows(({ level: lv, gives, price = [], coins, due }) => {
    const { id = 0, name = '' } = honourAt(lv) ?? {}
    return {
      lv,
      name,
      res: pictureOf(id),
      needLv: due,
      // the first level is free
      needMoney: lv ? coins : 0,
      itemIds: price.map(([item]) => item),
      itemCounts: price.map(([, count]) => count),
      magicAttr: gives.magic,
      magicAttrPars: gives.magicPars,
    }
  }),
)
