import { charts } from '../charts'
import { atBoss, bossesWith } from '../helps'
import { tickets } from '../lands'
import { rows } from '../rows'

export default rows(
  'HelpCfg',
  { points: { showId: 'ItemCfg' } },
  [...charts, ...tickets].map(({ id }) => ({
    id,
    showId: id,
    minLv: 1,
    maxLv: 999,
    ...atBoss(bossesWith(id)[0]),
  })),
)
