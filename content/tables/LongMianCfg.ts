import { crowns } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'LongMianCfg',
  { references: { needItem: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  crowns,
)
