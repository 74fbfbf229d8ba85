// The parameters of the box of destiny (天命宝匣): its rounds, and the price of a draw.
import { BOX_KEY, box, DRAWS_PER_ROUND, huntPrices, WAREHOUSE_SLOTS } from '../events/hunts'
import { rows } from '../rows'

const values: Record<string, string | number> = {
  totalCount: `${box.id}:${DRAWS_PER_ROUND}`,
  totalRound: `${box.id}:${box.rounds}`,
  lastItems: `${box.id}:${box.last.join(',')}`,
  costGold: huntPrices.key,
  costitem: BOX_KEY,
  xunBaoBack: WAREHOUSE_SLOTS,
}

export default rows(
  'TianMingBaoXiaConstCfg',
  { key: ['key'] },
  Object.entries(values).map(([key, value]) => ({ id: key, key, value: String(value) })),
)
