// The goods that players can sell at stalls (摆摊), from half of an item's fair price to four times as much.
import { rows } from '../rows'
import { goods } from '../social/market'

// a "_" before an id stands for an item that isn't bound: only such items can be sold
export default rows(
  'BaitanItemsCfg',
  { references: { id: { to: 'ItemCfg', ids: id => [id.slice(1)] } } },
  goods.map(({ id, fair }) => ({ id: `_${id}`, minGold: Math.ceil(fair / 2), maxGold: fair * 4 })),
)
