// The bosses of the dens, on their maps (激战BOSS).
import { type Den, palaces, panguLands, peaks, RESPAWN_MINUTES, thrones } from '../bosses/dens'
import { rows } from '../rows'

/** The rows of a den's bosses. */
const rowsOf = ({ map, holders }: Den, groupId: number) =>
  holders.map(({ id, name, at }) => ({
    id,
    groupId,
    name,
    mapId: map,
    bossId: id,
    monConfig: id,
    openTime: RESPAWN_MINUTES,
    at,
  }))

export default rows(
  'TJBossCfg',
  { references: { mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  [
    ...palaces.flatMap(palace => rowsOf(palace, palace.group)),
    ...peaks.flatMap(peak => rowsOf(peak, 0)),
    // transfers lead to these bosses; the pages of palaces and peaks only lead to their maps
    ...[...panguLands, ...thrones].flatMap(land =>
      land.holders.flatMap(holder =>
        rowsOf({ ...land, holders: [holder] }, holder.group).map(post => ({
          ...post,
          transfer: `b${post.id}`,
        })),
      ),
    ),
  ],
)
