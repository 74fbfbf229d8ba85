// The bosses of the gem rooms (宝石密室).
import { gemRooms, keeperDrops, roomKeepers } from '../bosses/gemRooms'
import { shownOf } from '../bosses/gemTower'
import { tierAt } from '../drops'
import * as ways from '../grounds/ways'
import { rows } from '../rows'
import { boss, references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  roomKeepers.map(({ id, name, figure, level, way, maps }) => {
    const drops = keeperDrops(level)
    return {
      ...boss(id, name, figure, level, gemRooms.place.boss, {
        ...ways.boss(...way)(tierAt(level)),
        // the first of its two rooms: a row names only one map
        mapId: maps[0]?.map ?? '',
      }),
      drops,
      rewards: shownOf(drops),
    }
  }),
)
