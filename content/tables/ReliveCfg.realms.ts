import { rows } from '../rows'
import { island, realm } from '../secretRealms'

export default rows(
  'ReliveCfg',
  { points: { id: 'MapCfg' } },
  [island, realm].map(({ map }) => ({
    id: map,
    rules: [0, 1],
    rulePars: [['0'], ['0', '8000']],
    delayTime: 0,
  })),
)
