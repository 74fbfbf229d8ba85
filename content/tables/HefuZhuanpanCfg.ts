import { rows } from '../rows'
import { lottery } from '../wheels'

export default rows(
  'HefuZhuanpanCfg',
  lottery.costs.map((cost, i) => ({ id: i + 1, cost })),
)
