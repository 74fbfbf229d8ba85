// What a card of the codex gives at each level (图鉴升级), and the price of the next one.
import { levelKey } from '../../src/cultivation/codex/tracks'
import { levelRows } from '../cultivation/codex'
import { rows } from '../rows'

export default rows(
  'TuJianUpgradeCfg',
  {
    key: ({ id, lv }) => levelKey(id, lv),
    references: { id: 'TuJianCfg', needItemId: 'ItemCfg' },
    levels: 1,
  },
  levelRows,
)
