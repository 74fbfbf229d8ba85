// Where players find the books of the healing spell (治疗术).
import { healingBooks } from '../combat/healing'
import { grounds } from '../grounds'
import { rows } from '../rows'
import { atBoss } from '../world/helps'
import { help } from './HelpCfg'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  healingBooks.map(({ id, from }) =>
    help(id, { shopId: id, ...atBoss(grounds.find(ground => ground.from >= from)) }),
  ),
)
