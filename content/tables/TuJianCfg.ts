// The cards of the codex of monsters (图鉴).
import type { Row } from '../../src/config/tables'
import { cards, frameOf, grades } from '../cultivation/codex'
import { rows } from '../rows'

/** How many levels before players can find them the cards of a grade become visible. */
const AHEAD = 6

export default rows(
  'TuJianCfg',
  { references: { id: 'ItemCfg' } },
  cards.map((card): Row<'TuJianCfg'> => {
    const { id, name, grade, figure } = card
    const first = cards.find(other => other.grade === grade)?.ground.from ?? 1
    return {
      id,
      rank: grade,
      rankname: grades[grade - 1] ?? '',
      name,
      kicon: `card-${frameOf(card)}`,
      micon: String(figure),
      ...(grade > 1 && { conditions: [1, first - AHEAD] }),
    }
  }),
)
