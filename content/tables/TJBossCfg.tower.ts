// The lords of the gem tower (百层玉塔). Each lord has a row for each range of players' levels. The boss finder doesn't list
// them.
import type { TJBossRow } from '../../src/bosses/tables'
import { lordId, lords, postsOf, RESPAWN_MINUTES, storeyOf } from '../bosses/gemTower'
import { gemLevels } from '../forging/gems'
import { rows } from '../rows'

export default rows(
  'TJBossCfg',
  { references: { mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  gemLevels.flatMap((_, tier) =>
    lords.map(({ floor, name }): TJBossRow => {
      const id = lordId(tier, floor)
      const storey = storeyOf(floor)
      const [x = 0, y = 0] = postsOf(storey).at(-1) ?? []
      return {
        id,
        groupId: 0,
        mapId: storey.map,
        bossId: id,
        monConfig: id,
        openTime: RESPAWN_MINUTES,
        // hides the boss, in spite of its name
        isShow: 1,
        // not a level, in spite of its name: the window of the tower shows it as the floor
        openLv: floor,
        name,
        at: [x, y],
      }
    }),
  ),
)
