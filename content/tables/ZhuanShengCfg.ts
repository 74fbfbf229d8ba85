// The stars of reincarnation (转生), with the price of the next one.
import { rows } from '../rows'
import reincarnation from '../tracks/reincarnation'

export default rows(
  'ZhuanShengCfg',
  { key: ['star'], references: { needItem: 'ItemCfg' } },
  reincarnation.rows(({ level: star, gives, price, due }) => ({
    star,
    needLv: due,
    maigicAttr: gives.magic,
    maigicAttrPars: gives.magicPars,
    ...(price && { needItem: price }),
  })),
)
