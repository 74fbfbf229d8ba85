import { gemRooms, rooms } from '../gemRooms'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

const { res, music, enter, boss } = gemRooms.place

export default rows(
  'MapCfg',
  rooms.map(
    ({ map, name }, i) =>
      ({
        id: map,
        name,
        resId: res,
        music,
        pkmodes,
        enterX: enter[0],
        enterY: enter[1],
        isSpecial: 1,
        isShared: 1,
        canfly: 0,
        canFlyOut: 0,
        useRandomFu: 1,
        hideActiveBtn: 1,
        trackPanel: 'BaoShiMiShiTrack',
        index: 330 + i,
        allMapGuaji: 1,
        hangupPoints: [boss],
      }) as const,
  ),
)
