// Divine might (封号).
import { track } from '../track'

export default track({
  system: 'so_fenghao',
  steps: 50,
  material: { id: '261126', name: '功勋令', icon: 'rank-3', quality: 3 },
  use: '晋升封号',
})
