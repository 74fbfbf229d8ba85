import { expToLeave } from '../growth'
import { rows } from '../rows'

const HIGHEST = 999

export default rows(
  'LevelCfg',
  { key: ['lv'] },
  Array.from({ length: HIGHEST }, (_, i) => ({ lv: i + 1, exp: expToLeave(i + 1) })),
)
