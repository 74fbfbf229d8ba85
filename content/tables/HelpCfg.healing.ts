// Where players find the books of the healing spell (治疗术).
import { healingBooks } from '../combat/healing'
import { grounds } from '../grounds'
import { rows } from '../rows'
import { atBoss } from '../world/helps'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  healingBooks.map(({ id, from }) => ({
    id,
    showId: id,
    shopId: id,
    minLv: 1,
    maxLv: 999,
    ...atBoss(grounds.find(ground => ground.from >= from)),
  })),
)
