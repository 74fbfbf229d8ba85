// The holy beasts (圣兽).
import { track } from '../track'

/** The points that a bead gives. */
export const POINTS_PER_BEAD = 100
/** The more valuable bead that the shop sells. */
export const PEARL = { id: '20042', points: 1000 }

/** The value of `needJob` for items that every profession can use. */
const ALL_JOBS = 3

export default track({
  system: 'so_shengshou',
  steps: 100,
  // the gear of the beasts gives the rest
  part: 0.6,
  material: {
    id: '20041',
    name: '驯兽珠',
    icon: 'orb-wand',
    quality: 3,
    more: { needExp: POINTS_PER_BEAD, canUse: 1, needJob: ALL_JOBS, openType: ['open', 'UseXunShouZhuPop'] },
  },
  use: '驯养圣兽',
})
