// The dragon soul (龙魂).
import { track } from '../track'

export default track({
  system: 'so_longhun',
  steps: 30,
  material: { id: '261128', name: '龙魂晶', icon: 'dragon-orb', quality: 5 },
  use: '唤醒龙魂',
})
