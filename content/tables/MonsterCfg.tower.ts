// The guards and lords of the gem tower (百层玉塔), at several levels: the server chooses those that fit the players.
import {
  guardDrops,
  guardId,
  lordDrops,
  lordId,
  lords,
  postsOf,
  shownOf,
  storeyOf,
  storeys,
} from '../bosses/gemTower'
import { tierAt } from '../drops'
import { gemLevels } from '../forging/gems'
import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { boss, eliteMonster, references } from './MonsterCfg'

/** The map in the guards' rows, though they stand on all storeys. */
const mapId = storeys[0]?.map ?? ''
const guards = [
  { name: '守玉石猿', figure: 601103, way: ways.throwsBack },
  { name: '守玉骨卫', figure: 601104, way: ways.reaches },
]

export default rows('MonsterCfg', { references }, [
  ...gemLevels.flatMap((level, tier) =>
    guards.map(({ name, figure, way }, kind) =>
      eliteMonster(guardId(tier, kind), name, figure, level, { way, mapId, drops: guardDrops(level) }),
    ),
  ),
  ...gemLevels.flatMap((level, tier) =>
    lords.map(({ floor, name, figure, way }) => {
      const storey = storeyOf(floor)
      const [x = 0, y = 0] = postsOf(storey).at(-1) ?? []
      const drops = lordDrops(level, floor)
      return {
        ...boss(lordId(tier, floor), name, figure, level, [x, y], {
          ...ways.boss(...way)(tierAt(level)),
          mapId: storey.map,
        }),
        drops,
        rewards: shownOf(drops),
      }
    }),
  ),
])
