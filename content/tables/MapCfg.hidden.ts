// The hidden maps (隐境), which players open by charts.
import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'
import { places } from '../world/places'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  hiddenMaps.map((hidden, i) =>
    instance(places[hidden.picture], hidden, {
      trackPanel: 'ShengShouTrack',
      index: 430 + i,
      // automatic fighters go from one boss to the next
      allMapGuaji: 1,
      hangupPoints: hidden.foes.map(({ at }) => at),
    }),
  ),
)
