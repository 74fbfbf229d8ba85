import { crowns } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'LongMianCfg',
  { points: { needItem: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  crowns,
)
