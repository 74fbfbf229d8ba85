// Each boss on each of its maps (激战BOSS). Its transfer leads players near it, but outside the range of its sight.
import type { TJBossRow } from '../../src/bosses/tables'
import {
  groupOf,
  type Post,
  posts,
  realmGroup,
  regionOf,
  regions,
  spawnPointOf,
  wanderers,
} from '../bosses/lairs'
import { rows } from '../rows'
import { REALM } from './XiyouBossShowCfg'

/** The row of a boss on one of its maps, in a group of the list. */
const rowOf = ({ id, monster, map, at, back }: Omit<Post, 'ground'>, groupId: number): TJBossRow => ({
  id,
  groupId,
  mapId: map,
  bossId: monster,
  monConfig: monster,
  openTime: back,
  transfer: `b${id}`,
  at,
})

export default rows(
  'TJBossCfg',
  { references: { groupId: 'BossgroupCfg', mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  [
    ...posts.map(post => rowOf(post, groupOf(post.ground))),
    // the bosses of the last region are also on the page of gods and demons
    ...posts
      .filter(({ ground }) => regionOf(ground) === regions.length)
      .map(post => ({ ...rowOf(post, realmGroup(post.ground)), id: `${post.id}_${REALM}` })),
    ...wanderers.map(wanderer => {
      const { id, group, ground } = wanderer
      return rowOf({ id, monster: id, map: ground.map, at: spawnPointOf(wanderer), back: 0 }, group)
    }),
  ],
)
