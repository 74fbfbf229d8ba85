// How players revive in the cross-server dungeons (跨服副本): they rejoin the others from the entrance.
import { dungeons } from '../bosses/dungeons'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  dungeons.map(({ map }) => ({ id: map, ...atEntrance })),
)
