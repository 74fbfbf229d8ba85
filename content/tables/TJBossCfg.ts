// Each boss on each of its maps (激战BOSS). Its transfer leads players near it, but outside the range of its sight.
import type { TJBossRow } from '../../src/bosses/tables'
import { groupOf, posts, realmGroup, regionOf, regions, spawnPointOf, wanderers } from '../bosses/lairs'
import { rows } from '../rows'
import { REALM } from './XiyouBossShowCfg'

export default rows(
  'TJBossCfg',
  { references: { groupId: 'BossgroupCfg', mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  [
    ...posts.map(
      ({ id, ground, monster, map, at, back }): TJBossRow => ({
        id,
        groupId: groupOf(ground),
        mapId: map,
        bossId: monster,
        monConfig: monster,
        openTime: back,
        transfer: `b${id}`,
        at,
      }),
    ),
    // the bosses of the last region are also on the page of gods and demons
    ...posts
      .filter(({ ground }) => regionOf(ground) === regions.length)
      .map(
        ({ id, ground, monster, map, at, back }): TJBossRow => ({
          id: `${id}_${REALM}`,
          groupId: realmGroup(ground),
          mapId: map,
          bossId: monster,
          monConfig: monster,
          openTime: back,
          transfer: `b${id}`,
          at,
        }),
      ),
    ...wanderers.map(
      (wanderer): TJBossRow => ({
        id: wanderer.id,
        groupId: wanderer.group,
        mapId: wanderer.ground.map,
        bossId: wanderer.id,
        monConfig: wanderer.id,
        openTime: 0,
        transfer: `b${wanderer.id}`,
        at: spawnPointOf(wanderer),
      }),
    ),
  ],
)
