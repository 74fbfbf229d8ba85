import { rows } from '../rows'
import { layers } from '../skyTower'
import land from '../tracks/land'

const names =
  '凡尘 幽冥 修罗 炎狱 寒渊 雷泽 风墟 血海 星陨 浮屠 天魔 镜湖 龙骨 万象 虚空 极光 归墟 无相 混元 太初 创世'.split(
    ' ',
  )
const leadsTo = (level: number): string => {
  const floor = layers.filter(({ land }) => land <= level).length
  const soul = `神魂可凝至第${level}重`
  return floor < layers.length ? `通天塔可登至第${floor}层<br/>${soul}` : soul
}

export default rows(
  'VereDiCfg',
  { key: ['level'], points: { needItem: 'ItemCfg' } },
  land.rows(({ level, gives, price, due }) => ({
    level,
    name: names[level] ?? '',
    rolelv: due,
    roleResId: level > 10 ? 24002 : 24001,
    descStr: level ? leadsTo(level) : '第一座大陆的大门已为你敞开',
    ...gives,
    ...(price && { needItem: price }),
  })),
)
