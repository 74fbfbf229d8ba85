// The items that give experience for the skill that takes souls (摄魂).
import { soulMaterials } from '../cultivation/codex'
import { rows } from '../rows'

export default rows(
  'TuJianLianWuCfg',
  { key: ['itemId'], references: { itemId: 'ItemCfg' } },
  soulMaterials.map(([itemId, exp]) => ({ itemId, exp })),
)
