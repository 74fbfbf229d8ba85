// The stakes of the lottery after a merge (抽奖特惠), which multiplies charms.
import { lottery } from '../events/wheels'
import { rows } from '../rows'

export default rows(
  'HefuZhuanpanCfg',
  lottery.costs.map((cost, i) => ({ id: i + 1, cost })),
)
