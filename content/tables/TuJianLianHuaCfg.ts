import { cards } from '../cultivation/codex'
import { rows } from '../rows'

/** Above the first of a ground's levels. */
const BOSS = 9

export default rows(
  'TuJianLianHuaCfg',
  { references: { id: 'TuJianCfg' } },
  cards.flatMap(({ id, name, grade: quality, ground, isBoss }) =>
    isBoss ? { id, name, quality, lv: ground.from + BOSS } : [],
  ),
)
