import { DateDisplay, DateUtils } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SingleClass } from '../../core/SingleClass'
import { editions } from './editions'
import { HttpUtil } from './HttpUtil'
import { NativeManager } from './NativeManager'
import { Pfconst } from './Pfconst'
import { PfManger } from './PfManger'

const MOST_REPORTS = 40

/** Sends caught failures to the deployment's error collector, a limited number in a run. */
export class BmobUtils extends SingleClass {
  count = 0

  reportError(error: unknown): void {
    if (PfManger.isDebugPlat || this.count >= MOST_REPORTS || !editions.errorUrl) return
    try {
      const now = ServerTimeUtils.clientTime
      const system = NativeManager.isNativeIos ? 'ios' : 'android'
      const stack = (error as { stack?: string } | null)?.stack ?? ''
      HttpUtil.get(
        editions.errorUrl,
        {
          datestr: DateUtils.formatTime2Date(now, DateDisplay.DISPLAY_12),
          body: `${Pfconst.pid}*${GameAPI.selfId}*${now}*${system}${stack}`,
        },
        () => {},
      )
      this.count++
    } catch (failure) {
      MyLog.error('error report', failure)
    }
  }
}
