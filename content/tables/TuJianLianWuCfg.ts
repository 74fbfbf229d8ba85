import { lessons } from '../cultivation/codex'
import { rows } from '../rows'

export default rows(
  'TuJianLianWuCfg',
  { key: ['itemId'], references: { itemId: 'ItemCfg' } },
  lessons.map(([itemId, exp]) => ({ itemId, exp })),
)
