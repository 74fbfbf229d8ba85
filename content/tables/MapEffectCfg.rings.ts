// The lights of the gates in the lands of the soul rings (魂境). Only the first gate of the landscape is in use there: it
// leads back to town.
import { ringLands } from '../cultivation/ringLands'
import { rows } from '../rows'
import { places } from '../world/places'
import { GATE } from './MapEffectCfg'

export default rows(
  'MapEffectCfg',
  { references: { mapId: 'MapCfg' } },
  ringLands.flatMap(({ map, picture }) =>
    places[picture].gates.slice(0, 1).map(([x, y]) => ({
      id: `${map}_0`,
      mapId: map,
      effPos: [`${x}`, `${y}`] as [string, string],
      effectId: GATE,
    })),
  ),
)
