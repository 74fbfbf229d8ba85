import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MyLog } from '../../core/MyLog'
import type { Platform } from './adapters'
import { editions } from './editions'
import { Pfconst } from './Pfconst'
import { isSafeWebAddress } from './webAddress'

interface KitLogin {
  status: boolean
  message: string
  data?: { uid: string; token: string; username: string; channelId: string }
}

/** The global object of the web channel kit's script. */
interface WebKit {
  init(productCode: string, productKey: string, isDebug: boolean, ready: () => void): void
  login(done: (login: KitLogin) => void): void
  logout(done: () => void): void
  onLogout(handler: () => void): void
  onSwitchAccount(handler: (login: KitLogin) => void): void
}

declare global {
  var QuickSDK: WebKit | undefined
}

/** The adapter for a channel whose kit is a script on the page. No edition uses it automatically. */
export class QuickH5Platform implements Platform {
  username = ''
  #isReady = false
  /** `login` was called before the kit was ready. */
  #isLoginWanted = false

  /** Loads the kit's script, whose address is in `editions.json`. */
  static loadSdk(done: () => void): void {
    const address = editions.webKit?.script ?? ''
    if (!isSafeWebAddress(address)) {
      MyLog.error('the web kit has no safe address')
      return
    }
    const script = document.createElement('script')
    script.src = address
    script.onload = () => {
      if (globalThis.platform instanceof QuickH5Platform) globalThis.platform.init()
      done()
    }
    script.onerror = () => MyLog.error('the web kit did not load')
    document.head.append(script)
  }

  init(): void {
    const { productCode = '', productKey = '' } = editions.webKit ?? {}
    globalThis.QuickSDK?.init(productCode, productKey, true, () => {
      globalThis.QuickSDK?.onLogout(() => {})
      globalThis.QuickSDK?.onSwitchAccount(login => this.#take(login))
      this.#isReady = true
      if (this.#isLoginWanted) this.login()
    })
  }

  login(): void {
    this.#isLoginWanted = true
    if (this.#isReady) globalThis.QuickSDK?.login(login => this.#take(login))
    else this.init()
  }

  #take({ status, message, data }: KitLogin): void {
    if (!status || !data) {
      if (message === 'cancel') this.login()
      return
    }
    this.username = data.username
    Pfconst.accountId = data.uid
    Pfconst.token = data.token
    Pfconst.channel = data.channelId
    EventUtils.instance.emit(EventType.SDKLOGIN_SUCCESS)
  }

  logout(): void {
    globalThis.QuickSDK?.logout(() => {})
  }

  // payments and reports aren't connected with the kit
  pay(): void {}
  exit(): void {}
  reportData(): void {}
  reportUserByCreate(): void {}
  reportUserByLogin(): void {}
  reportUserByUpgrade(): void {}
  reportUserByExit(): void {}
}
