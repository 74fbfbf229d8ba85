import { exp, HIGHEST, minutes } from '../progression'
import { rows } from '../rows'

/** What it takes to reach the level from the one before. */
export default rows(
  'LevelCfg',
  { key: ['lv'] },
  Array.from({ length: HIGHEST }, (_, i) => ({ lv: i + 1, exp: i && exp(minutes(i), i) })),
)
