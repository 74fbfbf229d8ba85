import { flames } from '../pvp/bonfire'
import { rows } from '../rows'

export default rows(
  'FireConstCfg',
  flames.map(({ name, heat }, i) => ({ id: i + 1, name, heat })),
)
