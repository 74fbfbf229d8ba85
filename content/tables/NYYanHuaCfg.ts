import { rows } from '../rows'
import { FIRECRACKER, fireworks } from '../wheels'

export default rows(
  'NYYanHuaCfg',
  fireworks.costs.map((count, id) => (count ? { id, costItem: [[FIRECRACKER, count]] } : { id })),
)
