// The bosses whose souls can be refined into cards (图鉴炼化).
import { cards } from '../cultivation/codex'
import { rows } from '../rows'

/** The levels of a boss above the first level of its ground. */
const BOSS = 9

export default rows(
  'TuJianLianHuaCfg',
  { references: { id: 'TuJianCfg' } },
  cards.flatMap(({ id, name, grade: quality, ground, isBoss }) =>
    isBoss ? { id, name, quality, lv: ground.from + BOSS } : [],
  ),
)
