// The hidden maps (隐境) as a sub-category of the boss finder (激战BOSS).
import { charts } from '../bosses/charts'
import { rows } from '../rows'

/** The page of rare bosses in the boss finder, and its sub-category for hidden maps. */
export const RARE = 1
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
