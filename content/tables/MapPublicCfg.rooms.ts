// The conditions for entering the gem rooms (宝石密室).
import { gemRooms, rooms } from '../bosses/gemRooms'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

const begins = gemRooms.hours.map(hours => hours.split('-')[0]).join('、')

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  // the text doesn't say the level, since the names of the rooms do
  rooms.map(({ map, keeper }) => ({
    ...whileOpen(gemRooms.id, fromLevel(map, keeper.level)),
    text1: `${begins}开启`,
  })),
)
