// The divine soul (神魂).
import { track } from '../track'

export default track({
  system: 'so_shenhun',
  steps: 200,
  material: { id: '261134', name: '凝魂珠', icon: 'soul-vessel', quality: 5 },
  use: '凝炼神魂',
})
