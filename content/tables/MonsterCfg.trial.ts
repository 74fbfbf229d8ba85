// The guards and keepers of the trial tower (天关). The server makes them as strong as the player.
import { floors, guardId, keeperId } from '../bosses/trial'
import { tierAt } from '../drops'
import { rows } from '../rows'
import { systems } from '../systems'
import { boss, ELITE, monster, references } from './MonsterCfg'

const { opens } = systems.so_tianguan
/** The keepers call monsters of this tier for help: that of a player when the tower opens. */
const tier = tierAt(opens)
/** The life of the first and of the last keeper, as a share of a boss's. */
const FIRST_LIFE = 0.12
const LAST_LIFE = 0.55

export default rows(
  'MonsterCfg',
  { references },
  floors.flatMap(floor => {
    const { map: mapId, ground, index } = floor
    const [guard] = ground.monsters
    if (!guard) return []
    const [x = 0, y = 0] = ground.places.hunts[0] ?? []
    const common = { mapId, drops: [] }
    const keeper = boss(keeperId(floor), ground.boss.name, ground.boss.figure, opens, [x, y], {
      ...ground.boss.way(tier),
      ...common,
    })
    const part = FIRST_LIFE + ((LAST_LIFE - FIRST_LIFE) * (index - 1)) / (floors.length - 1)
    return [
      monster(guardId(floor), guard.name, guard.figure, opens, { ...guard.way, view: 5, ...common }),
      {
        ...keeper,
        quality: ELITE,
        maxHp: Math.round(keeper.maxHp * part),
        exp: Math.round((keeper.exp ?? 0) * part),
      },
    ]
  }),
)
