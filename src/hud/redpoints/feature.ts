// Red dots, which mark buttons with something to do. Each room defines its own.
import { ATT } from '../../config/ATT'
import { feature } from '../../core/feature'
import { features } from '../../core/features'
import { fill } from '../../engine/needs'
import { redPointManager } from '../../needs/redPointManager'
import { groupsWithButton, isActivityDue } from './forcedDots'
import { RedPointId } from './RedPointId'
import { RedPointManager } from './RedPointManager'

const check = (id: RedPointId, of?: { mainId: string }) =>
  RedPointManager.getInstance().checkRedPointById(id, of)

export default feature({
  fills: [
    fill(redPointManager, {
      checkRedPointById: check,
      checkAll: () => RedPointManager.getInstance().checkAll(),
      dotsOf: RedPointManager.dotsOf,
      checkBag: () => check(RedPointId.bag_red),
      checkSMBaoJian: () => check(RedPointId.shenmobaojian),
    }),
  ],
  redDots: {
    huodong: {
      isDue: activity => activity !== undefined && isActivityDue(activity),
      // some activities sell things, and have a dot if the player can afford one
      money: true,
      // some activities open at a certain level
      attributes: [ATT.net_level],
      activities: groupsWithButton,
    },
  },
  // the dots of later rooms are loaded with them
  ready: () => features.whenLoaded(() => RedPointManager.getInstance().initData()),
  ended: () => RedPointManager.destroyInstance(),
})
