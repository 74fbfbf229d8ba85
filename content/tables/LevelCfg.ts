// The experience (经验) that a character needs to reach each level from the one before.
import { exp, HIGHEST_LEVEL, minutesOfLevel } from '../progression'
import { rows } from '../rows'

export default rows(
  'LevelCfg',
  { key: ['lv'] },
  Array.from({ length: HIGHEST_LEVEL }, (_, i) => ({ lv: i + 1, exp: i ? exp(minutesOfLevel(i), i) : 0 })),
)
