// How players revive on the maps of the welfare bosses (福利首领).
import { squares } from '../bosses/welfare'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  squares.map(({ map }) => ({ id: map, ...atEntrance })),
)
