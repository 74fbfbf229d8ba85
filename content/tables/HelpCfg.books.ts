// Where players buy skill books (技能书).
import { books } from '../combat/skills'
import { rows } from '../rows'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  books.map(id => ({ id, showId: id, shopId: id, minLv: 1, maxLv: 999 })),
)
