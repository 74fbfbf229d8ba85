import { storeys } from '../bosses/gemTower'
import { rows } from '../rows'

// The fallen rise on the same floor, where its stairs end.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  storeys.map(({ map }) => ({ id: map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 })),
)
