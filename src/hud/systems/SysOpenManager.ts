import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MyLog } from '../../core/MyLog'
import { guard } from '../../engine/faults'
import { activeManager } from '../../needs/activeManager'
import { Pfconst } from '../../platform/channel/Pfconst'
import { MsgManager } from '../../ui/notices/MsgManager'
import type { SysOpenRow, SysStayRow } from '../tables'
import { hasMore } from './offers'
import {
  aboutDay,
  aboutGm,
  aboutGuild,
  aboutLevel,
  aboutVip,
  type Concern,
  isNext,
  meetsRule,
  OpenType,
  ofTypes,
} from './openRules'
import { standing } from './standing'

/** The most buttons that can stay in a folded row, if the edition has no list of its own. */
const MOST_STAYING = 4
/** The place of systems without a `sortIndex`: behind all others. */
const LAST = 9999
/** A panel for which the system of its first tab doesn't stand, unlike in others. No panel has this name now. */
const HALL = '霸业大厅'
/** A customer service that may open after a payment. The table has none now: its `so_cjkf` is open from the start. */
const PAID_SERVICE = 'so_kefu'
/** The investment plans for fights against gods and demons. */
const INVESTMENT_PLANS = 'so_shenmotouzi'

/** Compares two rows by a number. */
const byNumber =
  <T>(key: (of: T) => number | undefined, missing = 0) =>
  (a: T, b: T) =>
    (key(a) ?? missing) - (key(b) ?? missing)

/** Options for the question whether a system is open. */
interface CheckOptions {
  /** Whether the system also counts as open while its activity isn't running. */
  ignoresActivity?: boolean
  /** Whether the player is shown what is missing. */
  tellsWhy?: boolean
}

/** Decides which systems are open to the player. It stores that in the rows of `SysOpenCfg`, and reports changes. */
export class SysOpenManager {
  static #instance: SysOpenManager | null = null
  static get instance(): SysOpenManager {
    return (SysOpenManager.#instance ??= new SysOpenManager())
  }
  /** Ends the manager; the next login makes a new one. The misspelled name stays. */
  static destroyInstace(): void {
    SysOpenManager.#instance = null
  }

  /** All systems, by their ids. */
  funcData: ReadonlyMap<string, SysOpenRow> = new Map()
  /** The buttons that stay visible in folded rows, by the ids of their systems. */
  funcDataStay: ReadonlyMap<string, SysStayRow> = new Map()
  /** The open systems, in the order in which they opened. */
  readonly hasOpensSys: SysOpenRow[] = []
  /** The systems that aren't open yet. */
  readonly needTriggers: SysOpenRow[] = []
  /** The editions in which a system never opens. */
  dicBlockSysOpenPlatform: Map<string, Set<string>> | null = null
  /** Systems that the guild or a game master has opened, whatever their rules say. */
  readonly #granted = new Set<string>()
  #isReady = false

  /** Starts with a new login. Systems that are open already aren't reported. */
  init(): void {
    this.funcData = DataManager.getDataMap('SysOpenCfg')
    this.funcDataStay = DataManager.getDataMap('SysStayCfg')
    this.hasOpensSys.length = this.needTriggers.length = 0
    this.#granted.clear()
    // the rows still have the state of the last login
    for (const row of this.funcData.values()) row.isOpen = false
    for (const row of this.funcData.values()) {
      // a faulty row must not keep the other systems closed
      guard(() => {
        row.isOpen = this.isOpenById(row.id)
      })
      ;(row.isOpen ? this.hasOpensSys : this.needTriggers).push(row)
    }
    this.needTriggers.sort(byNumber(row => row.sortIndex, LAST))
    this.#isReady = true
  }

  // ---- open systems ----

  /**
   * Whether a system is open. With `tellsWhy` the player is shown what is missing. The button of a group of activities
   * is never open here, since only single activities are known by their ids: use `checkSysHasOpened` for it.
   */
  isOpenById(sysId: string, { ignoresActivity = false, tellsWhy = false }: CheckOptions = {}): boolean {
    const row = SysOpenManager.getSystemById(sysId)
    if (row?.isOpen && this.#granted.has(sysId)) return true
    if (this.#isBlocked(sysId) || !hasMore(sysId)) return false
    // called even without a row, since it reports that
    const isMet = this.isSubOpenById(sysId)
    if (!row) return false
    if (!isMet && tellsWhy) tellWhy(row)
    return isMet && (ignoresActivity || !row.activityId || activeManager.activeIsOpen(row.activityId))
  }

  /** Whether the rule of a system is met, without its activity and the edition. */
  isSubOpenById(sysId: string): boolean {
    const row = SysOpenManager.getSystemById(sysId)
    if (!row) MyLog.log('缺少SysOpens表里的数据，ID是： ', sysId)
    return row !== undefined && meetsRule(row, standing)
  }

  #isBlocked(sysId: string): boolean {
    this.dicBlockSysOpenPlatform ??= blockList(DataManager.getGlobalPars('sysOpenBlock'))
    return this.dicBlockSysOpenPlatform.get(sysId)?.has(String(Pfconst.pid)) ?? false
  }

  /** Whether a system's button is visible, including that of a group of activities while one of them runs. */
  checkSysHasOpened(sysId: string): boolean {
    const row = this.funcData.get(sysId)
    if (!row) MyLog.log('system open not find:', sysId)
    return row?.isOpen ?? false
  }

  /** The row of an open system; null if it is closed. */
  getOpenDataById(sysId: string): SysOpenRow | null {
    return this.hasOpensSys.find(row => row.id === sysId) ?? null
  }
  getOpenedData(): readonly SysOpenRow[] {
    return this.hasOpensSys
  }
  getAllData(): SysOpenRow[] {
    return [...this.funcData.values()]
  }
  /** A system, as it has been since the login. */
  static getOpenByDataId(sysId: string): SysOpenRow | undefined {
    return SysOpenManager.instance.funcData.get(sysId)
  }
  /** The row of a system in the table, which exists even before the login. */
  static getSystemById(sysId: string): SysOpenRow | undefined {
    return DataManager.getData('SysOpenCfg', sysId)
  }

  /** Whether the system is open to which a panel, or one of its tabs, belongs. */
  checkIsOpen(
    panelName: string,
    { tab = null, tellsWhy = false }: { tab?: unknown; tellsWhy?: boolean } = {},
  ): boolean {
    if (!this.#isReady) return true
    const page = tabOf(tab)
    const row = this.#ownerOf(panelName, page)
    // a tab without a system is open with its panel, and a panel without one is always open
    if (!row) return page === null || this.checkIsOpen(panelName, { tellsWhy })
    if (!row.isOpen && tellsWhy) tellWhy(row)
    return row.isOpen ?? false
  }

  /** The system whose command opens a panel or, if `page` isn't null, that page of it. */
  #ownerOf(panelName: string, page: string | null): SysOpenRow | undefined {
    for (const row of this.funcData.values()) {
      const [word, panel, tab] = row.cmd ?? []
      if ((word !== 'open' && word !== 'show') || panel !== panelName) continue
      if (page !== null) {
        if (!row.activityId && tab !== undefined && String(tab) === page) return row
        continue
      }
      const standsForPanel = !tab || (Number(tab) === 1 && panelName !== HALL)
      // whichever tab this system opens, the panel belongs to its parent
      if (row.parentId) return this.funcData.get(row.parentId)
      if (standsForPanel) return row
    }
    return undefined
  }

  /** The buttons that stay visible when a row at the top is folded, from left to right. */
  getStayData(rowId: number): SysStayRow[] {
    const edition = String(Pfconst.pid)
    const all = [...this.funcDataStay.values()].sort(byNumber(row => row.index))
    const isForEdition = (row: SysStayRow) => row.pids?.some(pid => String(pid) === edition) ?? false
    const kept = all.filter(row => this.#stays(row, rowId))
    const chosen = all.some(isForEdition) ? kept.filter(isForEdition) : kept.slice(0, MOST_STAYING)
    return chosen.sort(byNumber(row => this.funcData.get(row.id)?.colId))
  }

  /** Whether a button is in that row, and meant for the player's level and day. Without `minDay` every day counts. */
  #stays(
    { id, minLv, maxLv, minDay, maxDay = Number.POSITIVE_INFINITY }: SysStayRow,
    rowId: number,
  ): boolean {
    const row = this.funcData.get(id)
    if (!row?.isOpen || !row.rowId || row.rowId !== rowId) return false
    const { level, day } = standing
    return level >= minLv && level <= maxLv && (minDay === undefined || (day >= minDay && day <= maxDay))
  }

  // ---- opening systems ----

  #open(row: SysOpenRow, logText = 'sys open:'): void {
    row.isOpen = true
    this.hasOpensSys.push(row)
    this.needTriggers.splice(this.needTriggers.indexOf(row), 1)
    MyLog.log(logText, row.name, row.id)
    EventUtils.instance.emit(EventType.SYSTEM_OPEN, row)
  }

  /** Opens the systems whose rule is now met, among those that the change concerns. The list may change meanwhile. */
  #trigger(concerns: Concern, logText?: string): void {
    for (const row of [...this.needTriggers])
      guard(() => {
        if (!row.isOpen && concerns(row) && this.isOpenById(row.id)) this.#open(row, logText)
      })
  }
  /** Opens systems without checking their rules. */
  #grant(concerns: Concern): void {
    for (const row of [...this.needTriggers]) {
      if (row.isOpen || !concerns(row)) continue
      this.#granted.add(row.id)
      this.#open(row)
    }
  }

  /** Called for each level that the player reaches, even if he gains several at once. */
  triggerByLv(level: number): void {
    this.#trigger(aboutLevel(level))
  }
  triggerByVipLv(vipLevel: number): void {
    this.#trigger(aboutVip(vipLevel))
  }
  triggerByGm(gmLevel: number): void {
    this.#trigger(aboutGm(gmLevel))
  }
  /** Called after a rebirth. */
  triggerByZsLevel(): void {
    this.#trigger(ofTypes(OpenType.REBIRTHS, OpenType.LEVEL_AND_REBIRTHS))
  }
  /** Called after a payment. So is `triggerBySpecial`, which opens the systems of type `PAYMENTS`. */
  triggerByRMBLevel(): void {
    this.#trigger(ofTypes(OpenType.PAYMENTS_OR_VIP))
  }
  /** Called after a change of payments, ascension, or the level among gods and demons. */
  triggerBySpecial(): void {
    const { ASCENSION, PAYMENTS, INVESTMENTS, GODS_AND_DEMONS } = OpenType
    const isOfThem = ofTypes(ASCENSION, PAYMENTS, INVESTMENTS, GODS_AND_DEMONS)
    this.#trigger(row => isOfThem(row) || row.id === PAID_SERVICE)
  }
  /** Called when the player's soul reaches a new level. */
  triggerByYsLevel(): void {
    this.#trigger(ofTypes(OpenType.SOUL))
  }
  triggerByOpenDay(): void {
    this.#trigger(aboutDay(standing.level))
  }
  /** Called when a kind of equipment was opened, or the change isn't known: checks all closed systems. */
  triggerByOpenEquip(): void {
    this.#trigger(() => true)
  }
  /** Called when an investment plan is running. */
  triggerByTouzi(): void {
    this.#trigger(row => row.id === INVESTMENT_PLANS, '投资open:')
  }
  /** Called when a task is accepted or finished. Checks all systems that wait for a task, whichever it is. */
  triggerByTask(_taskId: string, _taskState: number): void {
    this.#trigger(ofTypes(OpenType.TASK_FINISHED, OpenType.TASK_ACCEPTED))
  }
  /** Opens the first closed system of an activity. */
  triggerByActivity(activityId: string): SysOpenRow | null {
    const row = this.needTriggers.find(
      each => each.activityId === activityId && this.isOpenById(each.id, { ignoresActivity: true }),
    )
    if (row) this.#open(row)
    return row ?? null
  }
  /** Opens a system that was closed because it had nothing to offer; null if it is open already. */
  triggerByOffer(sysId: string): SysOpenRow | null {
    const row = this.needTriggers.find(each => each.id === sysId && this.isOpenById(sysId))
    if (row) this.#open(row)
    return row ?? null
  }
  /** Opens the systems of a guild at a level, without further rules. */
  triggerByFamilyLv(guildLevel: number): void {
    this.#grant(aboutGuild(guildLevel))
  }
  /** Opens everything but activities, for game masters. */
  openAllSystem(): void {
    this.#grant(row => !row.activityId)
  }

  // ---- closing systems ----

  /** Closes a system. It may open again when its rule is checked the next time. */
  sysClose(sysId: string): void {
    const row = this.funcData.get(sysId)
    if (!row) return
    row.isOpen = false
    this.#granted.delete(sysId)
    if (!this.needTriggers.includes(row)) this.needTriggers.push(row)
    for (let i = this.hasOpensSys.length - 1; i >= 0; i--)
      if (this.hasOpensSys[i]?.id === sysId) this.hasOpensSys.splice(i, 1)
    MyLog.log('sys close', sysId, row.name)
    EventUtils.instance.emit(EventType.SYSTEM_CLOSE, row)
  }

  /** Closes offers that are used up. They are checked regularly, since nothing reports the last purchase. */
  closeOffers(): void {
    for (const { id } of [...this.hasOpensSys]) if (!hasMore(id)) this.sysClose(id)
  }

  /** Closes the first open system of an activity; false if there is none. */
  closeByActivity(activityId: string): boolean {
    const row = this.hasOpensSys.find(each => each.activityId === activityId)
    if (row) this.sysClose(row.id)
    return row !== undefined
  }
}

/** Shows the player what is missing for a system. */
export function tellWhy(row: SysOpenRow): void {
  if (isNext(row, standing)) MsgManager.showErrorText(`${row.name}即将开启，再历练片刻`)
  else if (row.desc) MsgManager.showError(row.desc)
  else MsgManager.showErrorText('系统暂未开启')
}

/** Reads the editions in which systems are blocked: "so_x;edition,edition#so_y;edition". */
function blockList(text: string): Map<string, Set<string>> {
  const entries = text.split('#').filter(entry => entry !== '')
  return new Map(
    entries.map(entry => {
      const [system = '', editions = ''] = entry.split(';')
      return [system, new Set(editions.split(','))]
    }),
  )
}

/** The tab in the parameters of a panel, which are the tab itself or an object that contains it. */
function tabOf(pars: unknown): string | null {
  const isRecord = typeof pars === 'object' && pars !== null && !Array.isArray(pars)
  const { tab, par1 } = isRecord ? (pars as { tab?: unknown; par1?: unknown }) : {}
  const page = isRecord ? (tab ?? par1) : pars
  return page === undefined || page === null || page === '' ? null : String(page)
}
