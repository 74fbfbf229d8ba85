import { rows } from '../rows'
import { goods } from '../social/market'

// From half of what a thing is worth to four times as much.
export default rows(
  'BaitanItemsCfg',
  { references: { id: { to: 'ItemCfg', ids: id => [id.slice(1)] } } },
  goods.map(({ id, fair }) => ({ id: `_${id}`, minGold: Math.ceil(fair / 2), maxGold: fair * 4 })),
)
