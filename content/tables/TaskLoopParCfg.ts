import { params } from '../rows'
import { LOOPS } from '../story/errands'

export default params('TaskLoopParCfg', {
  /** Tasks a day. */
  finishTimes: LOOPS,
  /** How often each of them pays what its row says. */
  awardRates: '1;1;1;1.2;1.2;1.2;1.5;1.5;1.5;2',
  /** The reward for finishing all of them, and the extra one for a recharge on the same day: item and count. */
  appendItems: '20021,2;250203,5;290302,5;280201,20',
  appendItemsDouble: '20021,4;250203,10;290302,10;280201,40',
})
