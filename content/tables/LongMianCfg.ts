// The levels of the crown (冠冕) above all titles, with the price of the next one.
import { crowns } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'LongMianCfg',
  { references: { needItem: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  crowns,
)
