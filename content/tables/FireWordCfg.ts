// The announcements when the bonfire in the desert (大漠篝火) reaches a stage.
import { flames } from '../pvp/bonfire'
import { rows } from '../rows'

export default rows(
  'FireWordCfg',
  flames.map(({ word }, i) => ({ id: i + 1, word })),
)
