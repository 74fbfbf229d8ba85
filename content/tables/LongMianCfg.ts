import { rows } from '../rows'
import { crowns } from '../wardrobe'

export default rows(
  'LongMianCfg',
  { points: { needItem: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  crowns,
)
