// The gates that lead from the lands of the soul rings (魂境) back to town.
import type { MapTransferRow } from '../../src/world/tables'
import { ringLands } from '../cultivation/ringLands'
import { rows } from '../rows'
import { places } from '../world/places'

export default rows(
  'MapTransferCfg',
  { references: { mapId: 'MapCfg', targetId: 'MapCfg' } },
  ringLands.flatMap(({ map, picture }) =>
    places[picture].gates.slice(0, 1).map(
      ([currX, currY]): MapTransferRow => ({
        id: `g${map.slice(1)}_1011`,
        mapId: map,
        targetId: 'm1011',
        currX,
        currY,
        type: 0,
        isShowName: 1,
      }),
    ),
  ),
)
