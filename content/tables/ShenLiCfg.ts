// The levels of divine power (神力), with the price of the next one.
import { rows } from '../rows'
import divinePower from '../tracks/divinePower'

/** The names for a player's power. Every five levels he has the next one. */
const feats = '扛鼎 开碑 裂石 移山 填海 撼岳 断江 拔岳 擎天 补天 开天'.split(' ')

const LEVELS_PER_FEAT = 5

export default rows(
  'ShenLiCfg',
  { key: ['level'], references: { needItem: 'ItemCfg' } },
  divinePower.rows(({ level, gives, price, due }) => ({
    level,
    rolelv: due,
    descStr: `${feats[Math.floor(level / LEVELS_PER_FEAT)]}之力`,
    ...gives,
    ...(price && { needItem: price }),
  })),
)
