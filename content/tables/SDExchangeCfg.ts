// The supreme exchange of the double festival (双旦至尊兑换).
import { exchanges } from '../events/double'
import { rows } from '../rows'

export default rows(
  'SDExchangeCfg',
  { references: { costItem: 'ItemCfg', item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  exchanges,
)
