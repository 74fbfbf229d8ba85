// The storeys of the gem tower (百层玉塔). Each map serves several floors.
import type { MapRow } from '../../src/world/tables'
import { postsOf, storeys } from '../bosses/gemTower'
import { rows } from '../rows'
import { places } from '../world/places'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  storeys.map((storey, i): MapRow => {
    const { map, name, picture } = storey
    const { res, music, enter } = places[picture]
    return {
      id: map,
      name,
      resId: res,
      music,
      pkmodes,
      enterX: enter[0],
      enterY: enter[1],
      isSpecial: 1,
      isShared: 1,
      hasFloors: 1,
      canfly: 0,
      canFlyOut: 0,
      hideActiveBtn: 1,
      trackPanel: 'BaoShiTaTrack',
      index: 320 + i,
      // automatic fighters go from one guard to the next
      allMapGuaji: 1,
      hangupPoints: postsOf(storey).map(([x, y]) => [x, y]),
    }
  }),
)
