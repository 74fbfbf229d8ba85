// Everything that is sold for money (充值), with its price in yuan.
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { GoodsType, type RechargeRow } from '../../src/shop/recharge/tables'
import { ITEM } from '../items/ids'
import { rows } from '../rows'

/** The charms (灵符) for one yuan. */
export const CHARMS_PER_YUAN = 10

type More = Pick<RechargeRow, 'goodsType'> & Partial<RechargeRow>
/** A product of another window, which has a row here for its price: `product(2216, 'huangjin', '星耀特权', 30)`. */
export const product = (id: number, goodId: string, name: string, rmb: number, more?: More): RechargeRow => ({
  id,
  goodId,
  name,
  rmb,
  desc: name,
  phoneType: 2,
  goodsType: GoodsType.PRODUCT,
  ...more,
})

/**
 * A number of charms. Its bonus is the same amount in bound charms, with coins in the first week of a server, and with
 * revival pearls after that.
 */
const amount = (id: number, rmb: number, src: string): RechargeRow => {
  const gold = rmb * CHARMS_PER_YUAN
  return product(id, `lingfu${rmb}`, `${gold}灵符`, rmb, {
    goodsType: GoodsType.AMOUNT,
    showType: 1,
    src,
    gold,
    magicPars: [
      [
        [FAKE_ITEM.GOLD_BIND, gold],
        [FAKE_ITEM.MONEY_BIND, gold * 20],
      ],
      [
        [FAKE_ITEM.GOLD_BIND, gold],
        [ITEM.revivalPearl, Math.ceil(rmb / 10)],
      ],
    ],
  })
}
/** An amount of tokens (通宝), which pay in place of money. */
const tokens = (id: number, rmb: number): RechargeRow =>
  product(id, `tongbao${rmb}`, `稀世通宝×${rmb}`, rmb, { goodsType: GoodsType.VOUCHER_AMOUNT })

const bonusItems = { to: ['ItemCfg', 'EquipCfg'], ids: idsOf } as const
function* idsOf(periods: NonNullable<RechargeRow['magicPars']>): Generator<string> {
  for (const [id] of periods.flat()) yield id
}

export default rows('RechargeCfg', { references: { magicPars: bonusItems } }, [
  amount(1, 6, 'rune-stone'),
  amount(2, 30, 'swap-bag'),
  amount(3, 68, 'strongbox_2'),
  amount(4, 128, 'strongbox_3'),
  amount(5, 198, 'strongbox_4'),
  amount(6, 328, 'open-treasure-chest'),
  amount(7, 648, 'jewel-crown'),
  {
    ...product(8, 'tongbao', '稀世通宝', 0, { goodsType: GoodsType.VOUCHERS, showType: 1 }),
    src: 'token',
  },
  tokens(11, 1),
  tokens(12, 500),
  tokens(13, 1000),
  tokens(14, 3000),
])
