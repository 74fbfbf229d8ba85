import { hiddenMaps } from '../bosses/hiddenMaps'
import { rows } from '../rows'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  hiddenMaps.map(({ map }) => ({ id: map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 })),
)
