import { regions, WANDERERS } from '../bosses/lairs'
import { rows } from '../rows'

/** The page of rare bosses, and that of the demons' realm. */
const [RARE, REALM] = [1, 8]

// The tabs over the groups. A region is listed a little before one can hunt there.
export default rows('XiyouBossShowCfg', [
  ...regions.map(({ name, from }, i) => ({
    id: `${RARE}_${i + 1}`,
    tabType: RARE,
    subType: i + 1,
    subName: name,
    checkShowjzboss: [0, from - 10],
  })),
  { id: `${RARE}_${WANDERERS}`, tabType: RARE, subType: WANDERERS, subName: '奇遇' },
  { id: `${REALM}_1`, tabType: REALM, subType: 1, subName: '绝地诸王' },
])
