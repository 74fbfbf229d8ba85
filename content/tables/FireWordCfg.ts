import { flames } from '../pvp/bonfire'
import { rows } from '../rows'

export default rows(
  'FireWordCfg',
  flames.map(({ word }, i) => ({ id: i + 1, word })),
)
