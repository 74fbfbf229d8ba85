// Ascension (飞升).
import { track } from '../track'

export default track({
  system: 'so_feisheng',
  steps: 50,
  material: { id: '261132', name: '飞升丹', icon: 'sun-cloud', quality: 5 },
  use: '飞升',
})
