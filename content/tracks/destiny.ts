// Destinies (命格). The material pays for hunting them.
import { track } from '../track'

/** The number of levels of each destiny. */
export const LEVELS = 20

export default track({
  system: 'so_lieming',
  steps: LEVELS,
  material: { id: '261213', name: '猎命罗盘', icon: 'compass', quality: 3 },
  use: '猎命',
})
