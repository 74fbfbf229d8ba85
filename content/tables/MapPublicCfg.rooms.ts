import { gemRooms, rooms } from '../gemRooms'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { points: { id: 'MapCfg' } },
  rooms.map(({ map, keeper }) => whileOpen(gemRooms.id, fromLevel(map, keeper.level))),
)
