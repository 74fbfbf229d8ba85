// The stages of the bonfire in the desert (大漠篝火), with the number of torches that each takes.
import { flames } from '../pvp/bonfire'
import { rows } from '../rows'

export default rows(
  'FireConstCfg',
  flames.map(({ name, heat }, i) => ({ id: i + 1, name, heat })),
)
