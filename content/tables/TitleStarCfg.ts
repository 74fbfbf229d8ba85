// What titles give with each star (称号升星).
import { stars, titleId, titles, withExtra } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'TitleStarCfg',
  { key: ['nameid', 'star'], references: { nameid: 'TitleCfg', needItem: 'ItemCfg' } },
  titles.flatMap(title =>
    title.hasStars
      ? stars(titleId(title), title.from, 'attack', 0.04, 0.1).map(row => withExtra(title, row))
      : [],
  ),
)
