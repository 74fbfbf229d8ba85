import { rows } from '../rows'
import { fashionStars } from './FashionCfg'

export default rows(
  'FashionStarCfg',
  { key: ['nameid', 'star'], references: { nameid: 'FashionCfg', needItem: 'ItemCfg' } },
  fashionStars.flat(),
)
