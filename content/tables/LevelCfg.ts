import { exp, HIGHEST, minutes } from '../progression'
import { rows } from '../rows'

export default rows(
  'LevelCfg',
  { key: ['lv'] },
  Array.from({ length: HIGHEST }, (_, i) => ({ lv: i + 1, exp: exp(minutes(i + 1), i + 1) })),
)
