import { halls } from '../bosses/skyTower'
import { rows } from '../rows'

// The fight goes on while one is down: a quick return can still win it.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  halls.map(({ map }) => ({ id: map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 })),
)
