// Divine power (神力).
import { track } from '../track'

export default track({
  system: 'so_shenlipage',
  steps: 50,
  material: { id: '261135', name: '巨灵石', icon: 'stone-sphere', quality: 5 },
  use: '锤炼神力',
})
