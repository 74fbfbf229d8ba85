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
    /** The offer for the first recharge lasts for so many ms from now on. 0 or less ends it. */
    EVENT_FIRSTRECHARGE_TIME: [ms: number]
  }
}

/** The hint that points at the button. */
const HINT = 'firstrechargebubble'
/** The id of the first gift for a recharge. */
const FIRST_GIFT = `${ACTIVE_IDS.Activity_SC}_1`
/** The seconds before the end at which the hint appears again. */
const REMINDERS = [900, 300]

/** The end of the offer by the client's clock, in ms; 0 if there is none. */
let end = 0
let timers: number[] = []

/** Shows the hint for the seconds that are left. */
function remind(seconds: number): void {
  // players who have recharged only need to claim the gift
  if (!GameAPI.getPlayerValue(ATT.attr_ZRMB)) GuideManager.showGuide(HINT, seconds * 1000)
}
/** Opens the window of the offer a second before its end, if the player hasn't claimed the first gift. */
function showLastChance(): void {
  GuideManager.removeGuide(HINT)
  const status = activeManager.getSubActiveStatus(ACTIVE_IDS.Activity_SC, FIRST_GIFT)
  if (!activeManager.checkHaveFirstRecharge_new() || status >= ACTIVE_STATUS.Active_HasGet) return
  if (hasWindow(PANEL_ID.GuideFirstRechargePopPanel))
    UIManager.instance?.offerPanel(PANEL_ID.GuideFirstRechargePopPanel)
}

/** The countdown of the offer for the first recharge. */
export const firstRecharge = {
  /** The ms until the end. */
  get left(): number {
    return Math.max(0, end - ServerTimeUtils.clientTime)
  },
  /** Starts the countdown with so many ms, or ends the offer if there are none. */
  start(left: number): void {
    firstRecharge.forget()
    if (left <= 0) {
      firstRecharge.over()
      return
    }
    end = ServerTimeUtils.clientTime + left
    const seconds = left / 1000
    for (const before of REMINDERS)
      if (seconds > before) timers.push(TimeManager.doOnce(() => remind(before), seconds - before))
    timers.push(TimeManager.doOnce(showLastChance, Math.max(0, seconds - 1)))
  },
  /** Ends the offer. Then the sponsorship can show its own time. */
  over(): void {
    end = 0
    UserConfigManager.setConfig(UserConst.firstRechargeBubbleTime, '')
    EventUtils.instance.emit(EventType.FIRSTRECHARGER_TIME_CHANGE)
  },
  /** Stops the countdown and its hints. */
  forget(): void {
    for (const timer of timers) TimeManager.clearTimer(timer)
    timers = []
    end = 0
  },
}
