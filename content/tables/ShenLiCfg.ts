// The levels of divine power (神力), with the price of the next one.
import { rows } from '../rows'
import divinePower from '../tracks/divinePower'

const feats = '扛鼎 开碑 裂石 移山 填海 撼岳 断江 拔岳 擎天 补天 开天'.split(' ')

export default rows(
  'ShenLiCfg',
  { key: ['level'], references: { needItem: 'ItemCfg' } },
  divinePower.rows(({ level, gives, price, due }) => ({
    level,
    rolelv: due,
    descStr: `${feats[Math.floor(level / 5)]}之力`,
    ...gives,
    ...(price && { needItem: price }),
  })),
)
