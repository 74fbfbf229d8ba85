// The bosses of the dens, on their maps (激战BOSS).
import type { TJBossRow } from '../../src/bosses/tables'
import { type Den, palaces, panguLands, peaks, RESPAWN_MINUTES, thrones } from '../bosses/dens'
import { rows } from '../rows'

/** The row of a den's boss. */
const rowOf = ({ map }: Den, { id, name, at }: Den['holders'][number], groupId: number): TJBossRow => ({
  id,
  groupId,
  name,
  mapId: map,
  bossId: id,
  monConfig: id,
  openTime: RESPAWN_MINUTES,
  at,
})

export default rows(
  'TJBossCfg',
  { references: { mapId: 'MapCfg', bossId: 'MonsterCfg', monConfig: 'MonsterCfg' } },
  [
    ...palaces.flatMap(palace => palace.holders.map(holder => rowOf(palace, holder, palace.group))),
    ...peaks.flatMap(peak => peak.holders.map(holder => rowOf(peak, holder, 0))),
    // transfers lead to these bosses; the pages of palaces and peaks only lead to their maps
    ...[...panguLands, ...thrones].flatMap(land =>
      land.holders.map(holder => ({ ...rowOf(land, holder, holder.group), transfer: `b${holder.id}` })),
    ),
  ],
)
