// How players revive in the gem rooms (宝石密室).
import { rooms } from '../bosses/gemRooms'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  rooms.map(({ map }) => ({ id: map, ...atEntrance })),
)
