// The lights of the gates in the valleys of bosses (首领谷). Only the first gate of the landscape is in use there: it
// leads back to town.
import { regions } from '../bosses/lairs'
import { rows } from '../rows'
import { places } from '../world/places'
import { GATE } from './MapEffectCfg'

export default rows(
  'MapEffectCfg',
  { references: { mapId: 'MapCfg' } },
  regions.flatMap(({ valley: { map, picture } }) =>
    places[picture].gates.slice(0, 1).map(([x, y]) => ({
      id: `${map}_0`,
      mapId: map,
      effPos: [`${x}`, `${y}`] as [string, string],
      effectId: GATE,
    })),
  ),
)
