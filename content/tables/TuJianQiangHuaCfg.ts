// What strengthening a card of the codex (图鉴强化) gives, step by step.
import { levelKey } from '../../src/cultivation/codex/tracks'
import { strengthRows } from '../cultivation/codex'
import { rows } from '../rows'

export default rows(
  'TuJianQiangHuaCfg',
  { key: ({ id, lv }) => levelKey(id, lv), references: { id: 'TuJianCfg', needItemId: 'ItemCfg' } },
  strengthRows,
)
