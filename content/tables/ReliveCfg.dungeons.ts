import { dungeons } from '../bosses/dungeons'
import { rows } from '../rows'

// The fallen rejoin the others from the entrance.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  dungeons.map(({ map }) => ({ id: map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 })),
)
