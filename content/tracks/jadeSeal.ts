// The jade seal (玉玺).
import { track } from '../track'

export default track({
  system: 'so_yuxipage',
  steps: 40,
  material: { id: '261130', name: '昆山玉胚', icon: 'cube', quality: 4 },
  use: '雕琢玉玺',
})
