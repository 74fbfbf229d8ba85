// Which features of the game are open.
import { feature } from '../../core/feature'
import { TimeManager } from '../../core/TimeManager'
import { fill } from '../../engine/needs'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { offers } from './openRules'
import { SysOpenManager } from './SysOpenManager'
import { standing } from './standing'

/** Seconds between two looks at what offers have left. */
const LOOK = 1
let looking = 0

export default feature({
  fills: [fill(sysOpenManager, () => SysOpenManager.instance)],
  offers: Object.fromEntries(
    Object.entries(offers).map(([system, hasMore]) => [system, () => hasMore(standing)]),
  ),

  loggedIn: () => SysOpenManager.instance.init(),
  newDay: () => SysOpenManager.instance.triggerByOpenDay(),
  // something may have opened without a word of its own
  ready: () => SysOpenManager.instance.triggerByOpenEquip(),
  entered() {
    looking = TimeManager.doLoop(() => SysOpenManager.instance.closeOffers(), LOOK)
  },
  ended() {
    TimeManager.clearTimer(looking)
    SysOpenManager.destroyInstace()
  },
})
