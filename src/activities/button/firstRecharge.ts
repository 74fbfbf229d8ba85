import { ATT } from '../../config/ATT'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { activeManager } from '../../needs/activeManager'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'

declare module '../../core/events' {
  interface Events {
    /** Ms for which the first payment is on offer. */
    EVENT_FIRSTRECHARGE_TIME: [ms: number]
  }
}

const BUBBLE = 'firstrechargebubble'
/** Seconds before the end at which its button is pointed at again. */
const REMINDERS = [900, 300]

/** By the client's clock. */
let end = 0
let timers: number[] = []

function remind(seconds: number): void {
  // whoever has paid only has to fetch the gift
  if (!GameAPI.getPlayerValue(ATT.attr_ZRMB)) GuideManager.showGuide(BUBBLE, seconds * 1000)
}
/** The last word about it. */
function offer(): void {
  GuideManager.removeGuide(BUBBLE)
  const { Activity_SC } = ACTIVE_IDS
  const status = activeManager.getSubActiveStatus(Activity_SC, `${Activity_SC}_1`)
  if (!activeManager.checkHaveFirstRecharge_new() || status >= ACTIVE_STATUS.Active_HasGet) return
  if (hasWindow(PANEL_ID.GuideFirstRechargePopPanel))
    UIManager.instance?.offerPanel(PANEL_ID.GuideFirstRechargePopPanel)
}

/** The time for which the first recharge is on offer. */
export const firstRecharge = {
  get left(): number {
    return Math.max(0, end - ServerTimeUtils.clientTime)
  },
  start(left: number): void {
    firstRecharge.forget()
    if (!(left > 0)) {
      firstRecharge.over()
      return
    }
    end = ServerTimeUtils.clientTime + left
    const seconds = left / 1000
    for (const before of REMINDERS)
      if (seconds > before) timers.push(TimeManager.doOnce(() => remind(before), seconds - before))
    timers.push(TimeManager.doOnce(offer, Math.max(0, seconds - 1)))
  },
  /** The sponsorship, which had to wait for it, may show its own time. */
  over(): void {
    end = 0
    UserConfigManager.setConfig(UserConst.firstRechargeBubbleTime, '')
    EventUtils.instance.emit(EventType.FIRSTRECHARGER_TIME_CHANGE)
  },
  /** Nobody is reminded any more. */
  forget(): void {
    for (const timer of timers) TimeManager.clearTimer(timer)
    timers = []
    end = 0
  },
}
