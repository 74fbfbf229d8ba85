// The sub-categories of the boss finder (激战BOSS). A region is listed before players can hunt there.
import type { Row } from '../../src/config/tables'
import { regions, WANDERERS } from '../bosses/lairs'
import { rows } from '../rows'

// pages of the boss finder: rare bosses (稀有), and gods and demons (魔界)
export const RARE = 1
export const REALM = 8
/** The sub-category for the bosses of the last region on the page of gods and demons. */
export const LAST_REGION = 1

export default rows('XiyouBossShowCfg', [
  ...regions.map(
    ({ name, from }, i): Row<'XiyouBossShowCfg'> => ({
      id: `${RARE}_${i + 1}`,
      tabType: RARE,
      subType: i + 1,
      subName: name,
      checkShowjzboss: [0, from - 10],
    }),
  ),
  { id: `${RARE}_${WANDERERS}`, tabType: RARE, subType: WANDERERS, subName: '奇遇' },
  { id: `${REALM}_${LAST_REGION}`, tabType: REALM, subType: LAST_REGION, subName: '绝地诸王' },
])
