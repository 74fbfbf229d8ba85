import { rows } from '../rows'
import { stars, titleId, titles } from '../wardrobe'

export default rows(
  'TitleStarCfg',
  { key: ['nameid', 'star'], points: { nameid: 'TitleCfg', needItem: 'ItemCfg' } },
  titles.flatMap(title => (title.hasStars ? stars(titleId(title), title.from, 'edge', 0.04, 0.1) : [])),
)
