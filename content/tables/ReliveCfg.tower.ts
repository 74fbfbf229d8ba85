// How players revive in the gem tower (百层玉塔): on the same floor, at its stairs.
import { storeys } from '../bosses/gemTower'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  storeys.map(({ map }) => ({ id: map, ...atEntrance })),
)
