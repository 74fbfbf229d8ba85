import { island, realm } from '../bosses/secretRealms'
import { rows } from '../rows'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  [island, realm].map(({ map }) => ({
    id: map,
    rules: [0, 1],
    rulePars: [['0'], ['0', '8000']],
    delayTime: 0,
  })),
)
