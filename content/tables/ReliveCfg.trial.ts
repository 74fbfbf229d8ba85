import { floors } from '../bosses/trial'
import { rows } from '../rows'

// A death begins the floor's fight again from its entrance.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  floors.map(({ map }) => ({ id: map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 })),
)
