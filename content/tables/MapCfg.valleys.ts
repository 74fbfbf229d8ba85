// The valleys where all bosses of a region gather (首领谷).
import { regions } from '../bosses/lairs'
import { rows } from '../rows'
import { places } from '../world/places'
import { openLand } from './MapCfg'
import { IN_VALLEYS } from './YWbossCfg'

export default rows(
  'MapCfg',
  regions.map(({ valley }, i) =>
    openLand(places[valley.picture], valley, {
      index: 200 + i,
      monsterTypes: [IN_VALLEYS],
      gotoMap: '1',
      // no `allMapGuaji`: automatic fighters don't go from place to place here. A player who travels here to fight is led
      // to the last one
      hangupPoints: places[valley.picture].hunts.map(([x, y]) => [x, y]),
    }),
  ),
)
