// The rules of the demon tasks (除魔任务).
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { ITEM } from '../items/ids'
import { params } from '../rows'
import { LOOPS_PER_DAY } from '../story/errands'

export default params('TaskLoopParCfg', {
  /** The number of tasks a day. */
  finishTimes: LOOPS_PER_DAY,
  /** The factor for the reward of each of them, in their order. */
  awardRates: '1;1;1;1.2;1.2;1.2;1.5;1.5;1.5;2',
  /** The reward for finishing all of them, and the extra one for a recharge on the same day: item and count. */
  appendItems: `${ITEM.revivalPearl},2;${ITEM.spiritPearl},5;${ITEM.teleportStone},5;${FAKE_ITEM.GOLD},20`,
  appendItemsDouble: `${ITEM.revivalPearl},4;${ITEM.spiritPearl},10;${ITEM.teleportStone},10;${FAKE_ITEM.GOLD},40`,
})
