import type ActivityBtn from '../../activities/button/ActivityBtn'
import { CmdUtils } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { PoolManager, PoolType } from '../../core/PoolManager'
import type { Node } from '../../engine/Node'
import { bindGestures } from '../../engine/touch'
import { getForceStatus, updateForceRedStatus } from '../redpoints/forcedDots'
import { SysOpenManager } from '../systems/SysOpenManager'
import { buttonOf, leadsSomewhere, openSystem, refuseOnCrossServerMap } from '../systems/systemButtons'
import type { SysOpenRow } from '../tables'

declare module '../../core/events' {
  interface Events {
    /** The player has looked at something in the window of a system, so its red dot may go out. */
    ACTIVE_LOCAL_STATUS_REFRESH: [change: { id: string }]
  }
}

/** The binder of the click handlers, so that a new one replaces the one before. */
const clicks = {}
/** The place of activities without a `sortIndex`: behind all others. */
const LAST = 9999

/** The component of a button. It belongs to a later room, and is therefore found by its name. */
const activityOf = (node: Node | null | undefined): ActivityBtn | null =>
  (node?.getComponent('ActivityBtn') as ActivityBtn | null | undefined) ?? null
const placeOf = (node: Node): number => activityOf(node)?.dataSource?.sortIndex ?? LAST

/** The buttons of activities in one area of the main screen. They appear and disappear with their systems. */
export class ActivityButtons {
  /** The buttons by the ids of their systems. */
  readonly btnMap = new Map<string, Node>()

  constructor(
    owner: Node,
    /** The parent for the button of a system; undefined if it belongs to another area. */
    readonly boxOf: (row: SysOpenRow) => Node | undefined,
    /** Buttons with a fixed place, by the ids of their systems. */
    readonly fixed: ReadonlyMap<string, Node> = new Map(),
  ) {
    const events = EventProxy.create(owner)
    events.addEvent(EventType.SYSTEM_CLOSE, this.onSysClose, this)
    events.addEvent(EventType.ACTIVE_STATUS_CHANGE, this.onActiveUpdate, this)
    events.addEvent(EventType.ACTIVE_LOCAL_STATUS_REFRESH, this.onActiveUpdate, this)
  }

  initActivityBtns(): void {
    for (const row of SysOpenManager.instance.getOpenedData()) this.initActivityBtn(buttonOf(row))
  }

  /** Adds the button of a system, unless it exists. Null if it belongs elsewhere, or has no window yet. */
  initActivityBtn(row: SysOpenRow): Node | null {
    const known = this.btnMap.get(row.id)
    const box = this.boxOf(row)
    if (known || !box || !row.btnId || !leadsSomewhere(row)) return known ?? null
    const fixed = this.fixed.get(row.id)
    if (fixed) {
      fixed.active = true
      this.btnMap.set(row.id, fixed)
      return fixed
    }
    const node = PoolManager.create(PoolType.ActivityBtn)
    const button = activityOf(node)
    if (!node || !button) return null
    button.init(row)
    node.name = row.id
    // a reused button must forget its last system
    bindGestures(node, { click: () => this.#click(row, button) }, clicks)
    this.btnMap.set(row.id, node)
    box.addChild(node, box.children.filter(other => placeOf(other) <= placeOf(node)).length)
    button.setRedPointId()
    return node
  }

  #click(row: SysOpenRow, button: ActivityBtn): void {
    if (refuseOnCrossServerMap()) return
    button.effect.active = false
    if (getForceStatus(row.id)) {
      updateForceRedStatus(row.id)
      button.redPoint.refreshHuodong()
    }
    openSystem(row)
  }

  getBtn(sysId: string): Node | null {
    return this.btnMap.get(sysId) ?? null
  }

  /** Adds a system's button. False if an existing button has already opened the system's window. */
  onSysOpen(opened: SysOpenRow): boolean {
    const row = buttonOf(opened)
    if (!this.boxOf(row) || !leadsSomewhere(row)) return true
    if (!this.btnMap.has(row.id)) {
      this.initActivityBtn(row)
      if (opened.needOpen === 1) CmdUtils.doCmd(row.cmd)
      // a button that is already there decides itself what happens when another system opens behind it
    } else if (row.needOpen === 1) {
      CmdUtils.doCmd(row.notifyCmd ?? row.cmd)
      return false
    }
    return true
  }

  /** Removes the button of a closed system, unless other open systems share it. */
  onSysClose(closed: SysOpenRow | undefined): void {
    const row = closed?.id ? buttonOf(closed) : undefined
    if (row && !SysOpenManager.instance.getOpenedData().some(open => buttonOf(open) === row))
      this.removeBtnBySysId(row.id)
  }
  removeBtnBySysId(sysId: string): void {
    const node = this.btnMap.get(sysId)
    this.btnMap.delete(sysId)
    if (node && this.fixed.has(sysId)) node.active = false
    else PoolManager.recycle(node, PoolType.ActivityBtn)
  }

  /**
   * Returns all buttons to the pool, which ends their listeners. If they were destroyed instead, those that were never
   * visible would go on listening.
   */
  clear(): void {
    for (const id of [...this.btnMap.keys()]) this.removeBtnBySysId(id)
  }

  /** Updates the red dot of an activity, a group or a system. */
  onActiveUpdate({ id }: { id: string }): void {
    activityOf(this.btnMap.get(id))?.redPoint.refreshHuodong()
  }
}
