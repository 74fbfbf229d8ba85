import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'

declare module '../../core/events' {
  interface Events {
    /** Ms for which the first payment is on offer. */
    EVENT_FIRSTRECHARGE_TIME: [ms: number]
  }
}

/** By the client's clock. */
let end = 0

/** The time for which the first recharge is on offer. */
export const firstRecharge = {
  get left(): number {
    return Math.max(0, end - ServerTimeUtils.clientTime)
  },
  start(left: number): void {
    end = ServerTimeUtils.clientTime + left
    if (!(left > 0)) firstRecharge.over()
  },
  /** The sponsorship, which had to wait for it, may show its own time. */
  over(): void {
    end = 0
    UserConfigManager.setConfig(UserConst.firstRechargeBubbleTime, '')
    EventUtils.instance.emit(EventType.FIRSTRECHARGER_TIME_CHANGE)
  },
}
