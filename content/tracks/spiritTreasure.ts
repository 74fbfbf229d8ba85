// The spirit treasure (灵宝).
import { track } from '../track'

export default track({
  system: 'so_lingbao',
  steps: 100,
  material: { id: '261125', name: '灵宝玉髓', icon: 'emerald-necklace', quality: 4 },
  use: '温养灵宝',
})
