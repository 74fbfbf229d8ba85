// The essence for taking a card of the codex apart (图鉴分解).
import { cards, yieldOf } from '../cultivation/codex'
import { rows } from '../rows'

export default rows(
  'TuJianFenJieCfg',
  { key: ['itemId'], references: { itemId: 'ItemCfg' } },
  cards.map(card => ({ itemId: card.id, count: yieldOf(card), rank: card.grade })),
)
