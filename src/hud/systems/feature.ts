// The systems of the game, which open as the player progresses.
import { feature } from '../../core/feature'
import { TimeManager } from '../../core/TimeManager'
import { fill } from '../../engine/needs'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { offers } from './openRules'
import { SysOpenManager } from './SysOpenManager'
import { standing } from './standing'

/** Seconds between two checks whether offers are used up. */
const CHECK_INTERVAL = 1
let checkTimer = 0

export default feature({
  fills: [fill(sysOpenManager, () => SysOpenManager.instance)],
  offers: Object.fromEntries(
    Object.entries(offers).map(([system, hasMore]) => [system, () => hasMore(standing)]),
  ),

  loggedIn: () => SysOpenManager.instance.init(),
  newDay: () => SysOpenManager.instance.triggerByOpenDay(),
  // some systems may have opened without a message
  ready: () => SysOpenManager.instance.triggerByOpenEquip(),
  entered() {
    checkTimer = TimeManager.doLoop(() => SysOpenManager.instance.closeOffers(), CHECK_INTERVAL)
  },
  ended() {
    TimeManager.clearTimer(checkTimer)
    SysOpenManager.destroyInstace()
  },
})
