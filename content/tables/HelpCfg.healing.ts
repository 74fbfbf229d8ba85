import { grounds } from '../grounds'
import { volumes } from '../healing'
import { atBoss } from '../helps'
import { rows } from '../rows'

export default rows(
  'HelpCfg',
  { points: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  volumes.map(({ id, from }) => ({
    id,
    showId: id,
    shopId: id,
    minLv: 1,
    maxLv: 999,
    ...atBoss(grounds.find(ground => ground.from >= from)),
  })),
)
