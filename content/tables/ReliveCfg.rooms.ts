import { rooms } from '../bosses/gemRooms'
import { rows } from '../rows'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  rooms.map(({ map }) => ({ id: map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 })),
)
