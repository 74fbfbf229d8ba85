import { ELIXIR, GUARD, HANDY_FROM, WHIRL } from '../handy'
import { atBoss, bossesWith } from '../helps'
import { rows } from '../rows'

export default rows(
  'HelpCfg',
  { points: { showId: 'ItemCfg', shopId: 'ShopCfg' } },
  [ELIXIR, WHIRL, GUARD].map(({ id }, i) => ({
    id,
    showId: id,
    shopId: `h${i + 1}`,
    minLv: HANDY_FROM,
    maxLv: 999,
    ...atBoss(bossesWith(id)[0]),
  })),
)
