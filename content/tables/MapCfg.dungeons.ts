// The maps of the cross-server dungeons (跨服副本).
import { dungeons } from '../bosses/dungeons'
import { rows } from '../rows'
import { instance } from './MapCfg'

/** The only attack mode there: peace. */
const PEACE = 0

export default rows(
  'MapCfg',
  dungeons.map((dungeon, i) =>
    instance(dungeon.places, dungeon, {
      pkmodes: [PEACE],
      trackPanel: 'KuaFuFuBenTrack',
      isByCall: 1,
      index: 430 + i,
      allMapGuaji: 1,
      hangupPoints: dungeon.stages.map(({ place: at }) => at),
    }),
  ),
)
