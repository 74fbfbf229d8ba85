import { grounds } from '../grounds'
import { rows } from '../rows'

// On the spot for a pearl, at the camp after a quarter of a minute at the latest, in town at once.
export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  grounds.map(({ map }) => ({
    id: map,
    rules: [0, 1, 2],
    rulePars: [['0'], ['0', '15000'], ['0', '0']],
    delayTime: 0,
  })),
)
