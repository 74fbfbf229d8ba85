// What clothes and weapons of the wardrobe give with each star (时装升星).
import { rows } from '../rows'
import { fashionStars } from './FashionCfg'

export default rows(
  'FashionStarCfg',
  { key: ['nameid', 'star'], references: { nameid: 'FashionCfg', needItem: 'ItemCfg' } },
  fashionStars.flat(),
)
