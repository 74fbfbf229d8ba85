// The holy beasts (圣兽).
import { track } from '../track'

/** The points for a bead. */
export const BEAD = 100
/** The more valuable bead that the shop sells. */
export const PEARL = { id: '20042', points: 1000 }

export default track({
  system: 'so_shengshou',
  steps: 100,
  part: 0.6,
  material: {
    id: '20041',
    name: '驯兽珠',
    icon: 'orb-wand',
    quality: 3,
    more: { needExp: BEAD, canUse: 1, needJob: 3, openType: ['open', 'UseXunShouZhuPop'] },
  },
  use: '驯养圣兽',
})
