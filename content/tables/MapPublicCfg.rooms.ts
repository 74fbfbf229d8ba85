import { gemRooms, rooms } from '../gemRooms'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

const begins = gemRooms.hours.map(hours => hours.split('-')[0]).join('、')

export default rows(
  'MapPublicCfg',
  { points: { id: 'MapCfg' } },
  rooms.map(({ map, keeper: { level } }) => ({
    ...whileOpen(gemRooms.id, fromLevel(map, level)),
    text1: `${level}级，${begins}开启`,
  })),
)
