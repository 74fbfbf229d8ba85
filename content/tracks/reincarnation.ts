// Reincarnation (转生).
import { track } from '../track'

export default track({
  system: 'so_zhuansheng',
  steps: 190,
  material: { id: '261121', name: '轮回丹', icon: 'yin-yang', quality: 4 },
  use: '转生',
})
