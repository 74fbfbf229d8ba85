// The gates that lead from the valleys of bosses (首领谷) back to town.
import { regions } from '../bosses/lairs'
import { rows } from '../rows'
import { places } from '../world/places'

export default rows(
  'MapTransferCfg',
  { references: { mapId: 'MapCfg', targetId: 'MapCfg' } },
  regions.flatMap(({ valley: { map, picture } }) => {
    const [gate] = places[picture].gates
    if (!gate) return []
    const [currX, currY] = gate
    return {
      id: `g${map.slice(1)}_1011`,
      mapId: map,
      targetId: 'm1011',
      currX,
      currY,
      type: 0,
      isShowName: 1 as const,
    }
  }),
)
