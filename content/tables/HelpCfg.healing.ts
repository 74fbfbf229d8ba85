import { volumes } from '../combat/healing'
import { grounds } from '../grounds'
import { rows } from '../rows'
import { atBoss } from '../world/helps'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  volumes.map(({ id, from }) => ({
    id,
    showId: id,
    shopId: id,
    minLv: 1,
    maxLv: 999,
    ...atBoss(grounds.find(ground => ground.from >= from)),
  })),
)
