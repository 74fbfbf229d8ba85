// Inner power (内功).
import { track } from '../track'

export default track({
  system: 'so_neigong',
  steps: 100,
  material: { id: '261123', name: '真气丹', icon: 'powder-bag', quality: 3 },
  use: '修习内功',
})
