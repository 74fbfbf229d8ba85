// The lands of the soul rings (魂境).
import { ringLands, spotsIn } from '../cultivation/ringLands'
import { rows } from '../rows'
import { places } from '../world/places'
import { openLand } from './MapCfg'

export default rows(
  'MapCfg',
  ringLands.map((land, i) =>
    openLand(places[land.picture], land, {
      index: 210 + i,
      allMapGuaji: 1,
      hangupPoints: spotsIn(land).map(({ at: [x, y] }) => [x, y]),
      hangupLevels: spotsIn(land).map(({ level }) => level),
    }),
  ),
)
