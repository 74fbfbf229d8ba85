import { rows } from '../rows'
import { stars, titles } from '../wardrobe'

export default rows(
  'TitleStarCfg',
  { key: ['nameid', 'star'], points: { nameid: 'TitleCfg', needItem: 'ItemCfg' } },
  titles.flatMap(({ id, from, hasStars }) => (hasStars ? stars(String(id), from, 'edge', 0.04, 0.1) : [])),
)
