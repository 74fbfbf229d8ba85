// The guild shop (行会商店), which sells for contributions. Prices are chosen so that every discount leaves a whole number.
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows('FamilyShopCfg', { key: ['itemId'], references: { itemId: 'ItemCfg' } }, [
  { itemId: ITEM.guildCall, count: 1, needLv: 3, everyCount: 5, money: 10 },
  {
    itemId: ITEM.revivalPearl,
    count: 1,
    needLv: 3,
    everyCount: 3,
    money: 20,
    discount: ['5:9', '6:8', '7:8', '8:7', '9:7', '10:7'],
  },
  {
    itemId: ITEM.insightPill,
    count: 1,
    needLv: 3,
    everyCount: 2,
    money: 20,
    discount: ['6:9', '7:9', '8:8', '9:8', '10:7'],
  },
  {
    itemId: materialOf('so_chibang'),
    count: 3,
    needLv: 3,
    everyCount: 2,
    money: 30,
    discount: ['4:9', '5:9', '6:8', '7:8', '8:8', '9:7', '10:7'],
  },
  { itemId: ITEM.bagExtension, count: 1, needLv: 4, liftCount: 2, money: 120 },
  {
    itemId: materialOf('so_chongwu'),
    count: 3,
    needLv: 4,
    everyCount: 2,
    money: 30,
    discount: ['6:9', '7:9', '8:8', '9:8', '10:7'],
  },
  {
    itemId: materialOf('so_fabao'),
    count: 3,
    needLv: 5,
    everyCount: 2,
    money: 40,
    discount: ['7:9', '8:9', '9:8', '10:8'],
  },
  {
    itemId: materialOf('so_zbjinjie'),
    count: 2,
    needLv: 6,
    everyCount: 2,
    money: 40,
    discount: ['8:9', '9:9', '10:8'],
  },
  { itemId: materialOf('so_guanghuan'), count: 3, needLv: 8, everyCount: 2, money: 60, discount: ['10:9'] },
])
