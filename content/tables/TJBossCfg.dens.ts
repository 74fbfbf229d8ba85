import { BACK, type Den, firstLands, palaces, peaks, thrones } from '../bosses/dens'
import { rows } from '../rows'

const posts = ({ map, holders }: Den, groupId: number) =>
  holders.map(({ id, name, at }) => ({
    id,
    groupId,
    name,
    mapId: map,
    bossId: id,
    monConfig: id,
    openTime: BACK,
    at,
  }))

export default rows(
  'TJBossCfg',
  { references: { mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  [
    ...palaces.flatMap(palace => posts(palace, palace.group)),
    ...peaks.flatMap(peak => posts(peak, 0)),
    ...[...firstLands, ...thrones].flatMap(land =>
      land.holders.flatMap(holder =>
        posts({ ...land, holders: [holder] }, holder.group).map(post => ({
          ...post,
          transfer: `b${post.id}`,
        })),
      ),
    ),
  ],
)
