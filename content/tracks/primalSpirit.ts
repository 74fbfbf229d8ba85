// The primal spirit (元神).
import { track } from '../track'

export default track({
  system: 'so_chuansong',
  steps: 20,
  material: { id: '261122', name: '元神晶', icon: 'orb-direction', quality: 4 },
  use: '凝炼元神',
})
