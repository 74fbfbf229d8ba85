import { regionOf, regions } from '../bosses/lairs'
import { bossId, grounds } from '../grounds'
import { rows } from '../rows'

/** The field's page, and that of gods and demons. */
const [FIELD, GODS] = [1, 3]

// The strong ones of each region, and the valleys where all its bosses are.
export default rows('YWbossCfg', { references: { monsterIds: 'MonsterCfg' } }, [
  ...regions.map(({ name, from, to }, i) => {
    const own = grounds.filter(ground => regionOf(ground) === i + 1)
    const [first, last] = [own[0], own.at(-1)]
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
    bosstype: 4,
    nameurl: '首领谷',
    level: '群魔汇聚',
    monsterIds: grounds.slice(1, 3).map(bossId),
  },
  // for those who have become gods or demons: where they are at home
  {
    id: '5',
    amenu: GODS,
    bosstype: regions.length,
    nameurl: '神魔',
    level: '绝地诸王',
    monsterIds: grounds.slice(-4).map(bossId),
  },
])
