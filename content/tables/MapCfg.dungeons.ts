// The maps of the cross-server dungeons (跨服副本).
import { ATTACK_MODE } from '../../src/config/enums'
import { dungeons } from '../bosses/dungeons'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  dungeons.map((dungeon, i) =>
    instance(dungeon.places, dungeon, {
      pkmodes: [ATTACK_MODE.PEACE],
      trackPanel: 'KuaFuFuBenTrack',
      isByCall: 1,
      index: 430 + i,
      allMapGuaji: 1,
      hangupPoints: dungeon.stages.map(({ place }) => place),
    }),
  ),
)
