// The hidden maps (隐境) as a sub-category of the boss finder (激战BOSS).
import { charts } from '../bosses/charts'
import { rows } from '../rows'
import { RARE } from './XiyouBossShowCfg'

/** The sub-category for hidden maps on the page of rare bosses. */
export const HIDDEN = 6

export default rows('XiyouBossShowCfg', [
  {
    id: `${RARE}_${HIDDEN}`,
    tabType: RARE,
    subType: HIDDEN,
    subName: '隐境',
    checkShowjzboss: [0, charts[0]?.from ?? 1],
  },
])
