// The palaces of fate (逆天改命): ten palaces with twenty levels each.
import { track } from '../track'

export default track({
  system: 'so_nitiangaiming',
  steps: 200,
  material: { id: '261137', name: '改命符', icon: 'scroll-quill', quality: 6 },
  use: '逆天改命',
})
