import { places } from '../places'
import { placesIn, ringLands } from '../ringLands'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  ringLands.map((land, i) => {
    const { res, music, enter } = places[land.picture]
    return {
      id: land.map,
      name: land.name,
      resId: res,
      music,
      pkmodes,
      enterX: enter[0],
      enterY: enter[1],
      transferId: `t${land.map.slice(1)}`,
      canfly: 1,
      canFlyOut: 1,
      hideActiveBtn: 1,
      index: 210 + i,
      allMapGuaji: 1,
      hangupPoints: placesIn(land).map(({ at: [x, y] }) => [x, y] as const),
      hangupLevels: placesIn(land).map(({ level }) => level),
    } as const
  }),
)
