import { regions } from '../bosses/lairs'
import { rows } from '../rows'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  regions.map(({ valley: { map } }) => ({
    id: map,
    rules: [0, 1, 2],
    rulePars: [['0'], ['0', '15000'], ['0', '0']],
    delayTime: 0,
  })),
)
