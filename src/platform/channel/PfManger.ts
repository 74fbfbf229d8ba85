import type { SDK_COMMIT_USERINFO_NODE } from '../../config/enums'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { LoaderManager } from '../../core/loading/LoaderManager'
import { MyLog } from '../../core/MyLog'
import { StringUtils } from '../../core/StringUtils'
import { LoginManager } from '../login/LoginManager'
import { showMessage } from '../login/showMessage'
import {
  CommonPlatform,
  DebugPlatform,
  DrovanPlatform,
  LianYunPlatform,
  type LoginRecord,
  OstrelPlatform,
  PellinPlatform,
  type Platform,
  SardoPlatform,
  TemmerPlatform,
  TestPlatform,
} from './adapters'
import type { RechargeRow } from './channelValues'
import { type AdapterKind, editions, hasSwitch, isDebugEdition, rowOf } from './editions'
import { NativeManager } from './NativeManager'
import { Pfconst } from './Pfconst'
import { PfUtils } from './PfUtils'
import { PlatformConfigManager } from './PlatformConfigManager'

type InitRecord = Record<string, unknown>

declare global {
  /** The edition's channel adapter: one for the process. */
  var platform: Platform | undefined
  /** Parameters that a hosting page or shell can pass to the client. */
  var pf: Record<string, unknown> | undefined
}

const adapterClasses: [AdapterKind, new () => Platform][] = [
  ['LianYun', LianYunPlatform],
  ['Pellin', PellinPlatform],
  ['Sardo', SardoPlatform],
  ['Drovan', DrovanPlatform],
  ['Ostrel', OstrelPlatform],
  ['Temmer', TemmerPlatform],
  ['Common', CommonPlatform],
]

/** The fields of the shell's "pfInit" message that are copied to `Pfconst`. */
const shellFields = [
  'parentPid',
  'deviceOsVer',
  'deviceProduct',
  'deviceType',
  'deviceId',
  'versionName',
  'versionCode',
  'packageName',
  'cpuabi',
  'notchHeight',
  'showQuitUI',
  'channel',
] as const

/** Starts the platform layer: edition, channel and phone shell. The rest of the client uses the platform through it. */
export class PfManger {
  static init(): void {
    PfManger.callNative()
  }

  /** Asks the phone shell for its parameters ("clinetInit"), or reads them from the page's address in a browser. */
  static callNative(): void {
    if (NativeManager.isNative) NativeManager.getInstance().exec({ func: 'clinetInit' })
    else PfManger.createPlatForm()
  }

  static createPlatForm(record?: InitRecord): void {
    if (record) PfManger.#takeShell(record)
    else PfManger.#takePage()
    LoginManager.instance.reqServiceInfo()
    if (!globalThis.platform && PfManger.initHttpConfig()) {
      LoaderManager.init()
      const adapter = PfManger.#createAdapter()
      globalThis.platform = adapter
      // only the adapters of test editions use the stored account
      adapter.login(PfUtils.accountId)
    }
    EventUtils.instance.emit(EventType.CHANGE_PID)
  }

  static #takeShell(record: InitRecord): void {
    const pid = String(record.pid ?? '')
    Pfconst.pid = pid.split('_')[0] ?? ''
    Pfconst.hotupPid = pid
    for (const field of shellFields) Pfconst[field] = String(record[field] ?? '')
  }

  static #takePage(): void {
    Pfconst.pid = StringUtils.$GET('pid') || editions.debug
    Pfconst.openDrovan = StringUtils.$GET('isdrovan') ?? '0'
    Pfconst.bundleVer = StringUtils.$GET('dataver') ?? ''
  }

  /** Copies the edition's service addresses. Shows a message and returns false if the edition is unknown. */
  static initHttpConfig(): boolean {
    // the id in a page's address can have a suffix, for which there is no row
    const row = rowOf(PlatformConfigManager.HttpConfig, Pfconst.pid.split('_')[0] ?? '')
    if (!row) {
      showMessage(`未知的版本：${HtmlUtils.escape(Pfconst.pid)}`)
      return false
    }
    // the placeholders of some addresses are only filled by the requests
    Pfconst.loginUrl = row.loginUrl
    Pfconst.saveSvrUrl = row.saveSvrUrl
    Pfconst.payUrl = row.payUrl
    Pfconst.cndUrl = Pfconst.parseUrl(row.cndUrl)
    Pfconst.bundleUrl = Pfconst.parseUrl(row.bundleUrl)
    Pfconst.versionUrl = row.versionUrl
    Pfconst.noticeUrl2 = row.noticeUrl2
    Pfconst.svrListUrl = row.svrListUrl
    Pfconst.versionUrlServer = Pfconst.parseUrl(row.serverVerUrl)
    Pfconst.bundleModelUrl = row.bundleModelUrl ?? ConfigAPI.modelUrl
    return true
  }

  static #createAdapter(): Platform {
    if (editions.testWords.some(word => Pfconst.pid.includes(word))) return new TestPlatform()
    for (const [kind, Adapter] of adapterClasses)
      if (editions.adapters[kind]?.includes(Pfconst.pid)) return new Adapter()
    return new DebugPlatform()
  }

  static login(record?: LoginRecord | string): void {
    globalThis.platform?.login(record)
  }

  static doPay(orderId: string, giftId: number, row: RechargeRow): void {
    globalThis.platform?.pay(orderId, giftId, row)
  }

  /** Reports to the channel that the player has reached a moment, such as a new level. */
  static sendActionNode(moment: SDK_COMMIT_USERINFO_NODE, extra?: unknown): void {
    globalThis.platform?.reportData?.(moment, extra)
  }

  static sdkAgainAuth(): void {
    globalThis.platform?.sdkAgainAuth?.()
  }

  /** Handles a message of the phone shell, "command|payload". Payloads aren't logged, since they can contain tokens. */
  static registerNativeCall(message: string): void {
    const bar = message.indexOf('|')
    if (bar < 0) return
    const command = message.slice(0, bar)
    const payload = message.slice(bar + 1)
    MyLog.log('native call', command)
    PfManger.#commands[command]?.(payload)
  }

  static readonly #commands: Partial<Record<string, (payload: string) => void>> = {
    // without it, "constructor" would be a command, too
    __proto__: null as never,
    pfInit: payload => {
      const record = recordOf(payload)
      if (!record?.pid) return MyLog.error('pfInit without an edition')
      PfManger.createPlatForm(record)
      NativeManager.getInstance().exec({ func: 'initSDK' })
    },
    pfLogin: payload => {
      const record = recordOf(payload)
      if (record) PfManger.login(record)
      else MyLog.error('pfLogin without a record')
    },
    onLogout: () => {
      // in Drovan editions a logout without an account changes nothing
      if (!PfManger.isDrovan || Pfconst.accountId) GameUtils.reloadGame()
    },
    rotation: payload => {
      ConfigAPI.statusBarDirection = payload
      EventUtils.instance.emit(EventType.CHANGE_ROTATION)
    },
    backGround: payload => EventUtils.instance.emit(EventType.BACKGROUND_CHANGE, payload === '1'),
    // despite its name, it brings a message for the player
    transformAudio: payload => showMessage(payload),
  }

  /** Whether players sign in with any account name, without a channel. */
  static get isDebugPlat(): boolean {
    return isDebugEdition(Pfconst.pid)
  }
  /** Whether remote files come from a server that only developers use. */
  static get isTestRoot(): boolean {
    return editions.testRoots.includes(Pfconst.cndUrl)
  }
  /** Whether this is a Drovan edition: for a group of channels, some windows, texts and hints differ. */
  static get isDrovan(): boolean {
    return Pfconst.openDrovan === '1' || hasSwitch('isDrovan', Pfconst.pid)
  }
  /** Whether this is a Bellwyn edition: for a group of channels, several rules, prices and texts differ. */
  static get isBellwyn(): boolean {
    return hasSwitch('isBellwyn', Pfconst.pid)
  }
  /** Whether this is a Mirrel edition: for a group of channels, the first servers take no new characters. */
  static get isMirrel(): boolean {
    return hasSwitch('isMirrel', Pfconst.pid)
  }

  static get pfInfo(): Record<string, unknown> {
    return globalThis.pf ?? {}
  }
  // there are no editions for the small programs of other apps
  static isMiniLogin(): boolean {
    return false
  }
  static isWx(): boolean {
    return false
  }
}

function recordOf(json: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(json)
    return value && typeof value === 'object' && !Array.isArray(value)
      ? (value as Record<string, unknown>)
      : null
  } catch {
    return null
  }
}

// the phone shell calls `registerNativeCall` by this name
Object.assign(globalThis, { PfManger })
