// The bosses whose souls can be refined into cards (图鉴炼化).
import { cards } from '../cultivation/codex'
import { bossLevelOf } from '../grounds'
import { rows } from '../rows'

export default rows(
  'TuJianLianHuaCfg',
  { references: { id: 'TuJianCfg' } },
  cards.flatMap(({ id, name, grade: quality, ground, isBoss }) =>
    isBoss ? { id, name, quality, lv: bossLevelOf(ground) } : [],
  ),
)
