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

/** The most errors that are reported until the page is reloaded. */
const MOST_REPORTS = 40

/** Reports caught errors to the edition's error collector. */
export class BmobUtils extends SingleClass {
  count = 0

  reportError(error: unknown): void {
    if (PfManger.isDebugPlat || this.count >= MOST_REPORTS || !editions.errorUrl) return
    try {
      const now = ServerTimeUtils.clientTime
      // browsers count as Android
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
