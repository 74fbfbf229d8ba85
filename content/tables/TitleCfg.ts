// The titles (称号) that players can earn.
import type { Row } from '../../src/config/tables'
import { pictureOf } from '../character/titles'
import { titleId, titleItem, titles, titleWorth } from '../character/wardrobe'
import { rows } from '../rows'

/** The height that a title needs above the player's name. */
export const TITLE_HEIGHT = 56

export default rows(
  'TitleCfg',
  { references: { itemid: 'ItemCfg' } },
  titles.map(
    (title, i): Row<'TitleCfg'> => ({
      id: titleId(title),
      name: title.name,
      itemid: titleItem(title),
      titleType: 1,
      sortIndex: i,
      resId: pictureOf(title.id),
      th: TITLE_HEIGHT,
      desc: `${title.how}。`,
      way: title.how,
      upgradeStar: title.hasStars ? 1 : 0,
      ...(title.deed && { deed: title.deed }),
      ...titleWorth(title),
    }),
  ),
)
