// The field bosses (野外首领): those of each region, and the valleys where they gather.
import type { Row } from '../../src/config/tables'
import { regionOf, regions } from '../bosses/lairs'
import { bossId, grounds } from '../grounds'
import { rows } from '../rows'

// pages: the field, and gods and demons
const FIELD = 1
const GODS = 3
/** The kind of bosses that gather in the valleys. The kinds before it are the regions. */
export const IN_VALLEYS = regions.length + 1

export default rows('YWbossCfg', { references: { monsterIds: 'MonsterCfg' } }, [
  ...regions.map(({ name, from, to }, i): Row<'YWbossCfg'> => {
    const groundsOfRegion = grounds.filter(ground => regionOf(ground) === i + 1)
    const [first, last] = [groundsOfRegion[0], groundsOfRegion.at(-1)]
    return {
      id: String(i + 1),
      amenu: FIELD,
      bosstype: i + 1,
      nameurl: name,
      level: `${from}-${to - 1}级`,
      monsterIds: first && last ? [bossId(first), bossId(last)] : [],
      checkShowjzboss: [0, from - 10],
    }
  }),
  {
    id: '4',
    amenu: FIELD,
    bosstype: IN_VALLEYS,
    nameurl: '首领谷',
    level: '群魔汇聚',
    monsterIds: grounds.slice(1, 3).map(bossId),
  },
  // the strongest ones also have a page for gods and demons
  {
    id: '5',
    amenu: GODS,
    bosstype: regions.length,
    nameurl: '神魔',
    level: '绝地诸王',
    monsterIds: grounds.slice(-4).map(bossId),
  },
])
