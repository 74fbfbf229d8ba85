import { exchanges } from '../events/double'
import { rows } from '../rows'

export default rows(
  'SDExchangeCfg',
  { references: { costItem: 'ItemCfg', item: { to: 'ItemCfg', ids: ([id]) => [id] } } },
  exchanges,
)
