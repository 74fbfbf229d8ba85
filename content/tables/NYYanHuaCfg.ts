import { FIRECRACKER, fireworks } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'NYYanHuaCfg',
  fireworks.costs.map((count, id) => (count ? { id, costItem: [[FIRECRACKER, count]] } : { id })),
)
