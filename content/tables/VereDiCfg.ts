// The lands of gods and demons (神魔大陆), with the price of the next one.
import { landNames } from '../bosses/lands'
import { layers } from '../bosses/skyTower'
import { rows } from '../rows'
import land from '../tracks/land'

// the effects behind the names of players, first for lands of demons, then for lands of gods
const DEMON_GLOW = 24001
const GOD_GLOW = 24002
const LAST_OF_DEMONS = 10

const top = layers.at(-1)?.land ?? 0
/** What a land opens: layers of the sky tower, and levels of the divine soul. */
const describe = (level: number): string => {
  const floor = layers.filter(layer => layer.land <= level).length
  const soul = `神魂可凝至第${level}重`
  if (level > top) return soul
  return `${level < top ? `通天塔可登至第${floor}层` : '通天塔可登顶，得通天纹'}<br/>${soul}`
}

export default rows(
  'VereDiCfg',
  { key: ['level'], references: { needItem: 'ItemCfg' } },
  land.rows(({ level, gives, price, due }) => ({
    level,
    name: landNames[level] ?? '',
    rolelv: due,
    roleResId: level > LAST_OF_DEMONS ? GOD_GLOW : DEMON_GLOW,
    descStr: level ? describe(level) : '第一座大陆的大门已为你敞开',
    ...gives,
    ...(price && { needItem: price }),
  })),
)
