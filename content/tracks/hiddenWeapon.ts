// Hidden weapons (暗器).
import { track } from '../track'

export default track({
  system: 'so_anqi',
  steps: 10,
  material: { id: '261133', name: '千机铁', icon: 'cog', quality: 5 },
  use: '打造暗器',
})
