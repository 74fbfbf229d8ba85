// The prices of a day's draws from the firecracker wheel (爆竹转盘); the first one is free.
import { FIRECRACKER, fireworks } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'NYYanHuaCfg',
  fireworks.costs.map((count, id) => (count ? { id, costItem: [[FIRECRACKER, count]] } : { id })),
)
