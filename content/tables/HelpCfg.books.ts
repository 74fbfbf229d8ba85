// Where players buy skill books (技能书).
import { books } from '../combat/skills'
import { rows } from '../rows'
import { help } from './HelpCfg'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  books.map(id => help(id, { shopId: id })),
)
