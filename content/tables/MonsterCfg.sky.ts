// The rulers of the sky tower (通天塔). The server makes each as strong as its layer.
import { halls, rulerId } from '../bosses/skyTower'
import { tierAt } from '../drops'
import { rows } from '../rows'
import { systems } from '../systems'
import { boss, ELITE, references } from './MonsterCfg'

const { opens } = systems.so_tongtianta
/** Their life as a share of a boss's: a player who keeps up with the plan wins in less than half of the time limit. */
const LIFE = 0.3

export default rows(
  'MonsterCfg',
  { references },
  halls.map(hall => {
    const { name, figure, way } = hall.ground.boss
    const [x, y] = hall.post
    const row = boss(rulerId(hall), name, figure, opens, [x, y], {
      ...way(tierAt(opens)),
      mapId: hall.map,
      drops: [],
    })
    return {
      ...row,
      quality: ELITE,
      maxHp: Math.round(row.maxHp * LIFE),
      exp: Math.round((row.exp ?? 0) * LIFE),
    }
  }),
)
