import { stars, titleId, titles, withEdge } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'TitleStarCfg',
  { key: ['nameid', 'star'], references: { nameid: 'TitleCfg', needItem: 'ItemCfg' } },
  titles.flatMap(title =>
    title.hasStars
      ? stars(titleId(title), title.from, 'edge', 0.04, 0.1).map(row => withEdge(title, row))
      : [],
  ),
)
