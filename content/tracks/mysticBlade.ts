// The mystic blade (玄兵).
import { track } from '../track'

export default track({
  system: 'so_xuanbingpage',
  steps: 50,
  material: { id: '261129', name: '玄冥寒铁', icon: 'ice-cube', quality: 4 },
  use: '铸炼玄兵',
})
