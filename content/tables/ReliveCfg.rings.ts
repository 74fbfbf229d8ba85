import { ringLands } from '../cultivation/ringLands'
import { rows } from '../rows'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  ringLands.map(({ map }) => ({
    id: map,
    rules: [0, 1, 2],
    rulePars: [['0'], ['0', '15000'], ['0', '0']],
    delayTime: 0,
  })),
)
