// The gates that lead from the valleys of bosses (首领谷) back to town.
import type { MapTransferRow } from '../../src/world/tables'
import { regions } from '../bosses/lairs'
import { rows } from '../rows'
import { places } from '../world/places'

export default rows(
  'MapTransferCfg',
  { references: { mapId: 'MapCfg', targetId: 'MapCfg' } },
  regions.flatMap(({ valley: { map, picture } }): MapTransferRow[] => {
    const [gate] = places[picture].gates
    if (!gate) return []
    const [currX, currY] = gate
    const id = `g${map.slice(1)}_1011`
    return [{ id, mapId: map, targetId: 'm1011', currX, currY, type: 0, isShowName: 1 }]
  }),
)
