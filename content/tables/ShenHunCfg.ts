// The stars of the divine soul (神魂), with the price of the next one.
import { rows } from '../rows'
import divineSoul from '../tracks/divineSoul'

/** Stars of a level. */
const STARS = 10

export default rows(
  'ShenHunCfg',
  { key: ['star'], references: { needItem: 'ItemCfg' } },
  divineSoul.rows(({ level: star, gives, price, due }) => ({
    star,
    level: Math.ceil(star / STARS),
    rolelv: due,
    ...gives,
    ...(price && { needItem: price }),
  })),
)
