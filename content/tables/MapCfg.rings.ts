// The lands of the soul rings (魂境).
import { placesIn, ringLands } from '../cultivation/ringLands'
import { rows } from '../rows'
import { places } from '../world/places'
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
