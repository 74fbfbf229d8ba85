// The gem rooms (宝石密室).
import { gemRooms, rooms } from '../bosses/gemRooms'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  rooms.map((room, i) =>
    instance(gemRooms.place, room, {
      isShared: 1,
      trackPanel: 'BaoShiMiShiTrack',
      index: 330 + i,
      allMapGuaji: 1,
      hangupPoints: [gemRooms.place.boss],
    }),
  ),
)
