// The rules of the demon tasks (除魔任务).
import { params } from '../rows'
import { LOOPS_PER_DAY } from '../story/errands'

export default params('TaskLoopParCfg', {
  /** The number of tasks a day. */
  finishTimes: LOOPS_PER_DAY,
  /** The factor for the reward of each of them, in their order. */
  awardRates: '1;1;1;1.2;1.2;1.2;1.5;1.5;1.5;2',
  /** The reward for finishing all of them, and the extra one for a recharge on the same day: item and count. */
  appendItems: '20021,2;250203,5;290302,5;280201,20',
  appendItemsDouble: '20021,4;250203,10;290302,10;280201,40',
})
