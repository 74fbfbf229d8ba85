// Where players find the elixir (太和丹) and the two talismans (御风符, 金刚符).
import { ELIXIR, GUARD, HANDY_FROM, WHIRL } from '../items/handy'
import { rows } from '../rows'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import { help } from './HelpCfg'

export default rows(
  'HelpCfg',
  { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  [ELIXIR, WHIRL, GUARD].map(({ id }, i) =>
    help(id, { shopId: `h${i + 1}`, minLv: HANDY_FROM, ...atBoss(groundsWhereBossDrops(id)[0]) }),
  ),
)
