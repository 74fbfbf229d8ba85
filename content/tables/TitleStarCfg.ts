import { rows } from '../rows'
import { stars, titles } from '../wardrobe'

export default rows(
  'TitleStarCfg',
  { key: ['nameid', 'star'], points: { nameid: 'TitleCfg', needItem: 'ItemCfg' } },
  titles.flatMap(({ id, from, hasStars }) => (hasStars ? stars(String(id), from, 0.02, 0.06) : [])),
)
