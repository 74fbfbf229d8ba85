// What titles give with each star (称号升星).
import { FIRST, starRows, titleId, titles, withExtra } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'TitleStarCfg',
  { key: ['nameid', 'star'], references: { nameid: 'TitleCfg', needItem: 'ItemCfg' } },
  titles.flatMap(title =>
    title.hasStars
      ? starRows(titleId(title), title.from, 'attack', FIRST.title).map(row => withExtra(title, row))
      : [],
  ),
)
