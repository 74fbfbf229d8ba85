// What titles give with each star (称号升星).
import { starRows, titleId, titles, WITHOUT_STARS, withExtra } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'TitleStarCfg',
  { key: ['nameid', 'star'], references: { nameid: 'TitleCfg', needItem: 'ItemCfg' } },
  titles.flatMap(title =>
    title.hasStars
      ? starRows(titleId(title), title.from, 'attack', WITHOUT_STARS.title).map(row => withExtra(title, row))
      : [],
  ),
)
