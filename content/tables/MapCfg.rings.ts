import { places } from '../places'
import { placesIn, ringLands } from '../ringLands'
import { rows } from '../rows'
import { openLand } from './MapCfg'

export default rows(
  'MapCfg',
  ringLands.map((land, i) =>
    openLand(places[land.picture], land, {
      index: 210 + i,
      allMapGuaji: 1,
      hangupPoints: placesIn(land).map(({ at: [x, y] }) => [x, y]),
      hangupLevels: placesIn(land).map(({ level }) => level),
    }),
  ),
)
