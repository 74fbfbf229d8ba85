// The floors of the trial tower (天关).
import { floors } from '../bosses/trial'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  floors.map(({ map, index, ground: { places } }) =>
    instance(
      places,
      { map, name: `天关·第${index}层` },
      {
        isByCall: 1,
        trackPanel: 'TianguanTrack',
        allMapGuaji: 1,
        index: 400 + index,
        hangupPoints: places.hunts.slice(0, 1).map(([x, y]) => [x, y]),
      },
    ),
  ),
)
