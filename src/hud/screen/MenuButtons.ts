import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { Node } from '../../engine/Node'
import { press } from '../../engine/press'
import MenuBtn from '../systems/MenuBtn'
import { SysOpenManager } from '../systems/SysOpenManager'
import { buttonOf, clickSystem, leadsSomewhere, openSystem } from '../systems/systemButtons'
import type { SysOpenRow } from '../tables'

const rowOf = (node: Node): number => node.getComponent(MenuBtn)?.dataSource?.rowId ?? 0

/** The buttons of systems next to the desktop's quick slots, and the keys for them. */
export class MenuButtons {
  /** The buttons by the name of their picture. */
  readonly btnMap = new Map<string, MenuBtn>()
  /** The systems by their key. */
  readonly shortKeyCmd = new Map<string, SysOpenRow>()

  constructor(
    owner: Node,
    /** The parents of the buttons, by their `DesktopArea`. */
    readonly boxes: Readonly<Record<number, Node>>,
  ) {
    const events = EventProxy.create(owner)
    events.addEvent(EventType.KEY_DOWN, code => this.#onKey(String.fromCharCode(code)))
    events.addEvent(EventType.SYSTEM_OPEN, row => this.#show(buttonOf(row)))
    const rows = SysOpenManager.instance.getAllData()
    for (const row of rows) if (row.key) this.shortKeyCmd.set(row.key, row)
    for (const row of rows) if (row.isOpen || row.alwaysShow === 1) this.#show(row)
    // an open system without a button may have a parent that isn't open itself
    for (const row of rows) if (row.isOpen && row.parentId) this.#show(buttonOf(row))
  }

  #onKey(key: string): void {
    const row = this.shortKeyCmd.get(key)
    if (!row || !leadsSomewhere(row)) return
    // each key gets a node of its own, so that keys don't wait for each other
    if (SysOpenManager.instance.isOpenById(row.id)) press.run(new Node(key), () => openSystem(row))
    // tells the player what is missing
    else clickSystem(row)
  }

  /** Adds the button of a system, unless it exists. */
  #show(row: SysOpenRow): void {
    const { id, aid = 0, btnId, rowId = 0 } = row
    const box = this.boxes[aid]
    if (!box || !btnId || !leadsSomewhere(row)) return
    const known = this.btnMap.get(btnId)
    if (known) {
      known.updateStatus()
      return
    }
    const node = PoolManager.create(PoolType.MenuBtn)
    const button = node?.getComponent(MenuBtn)
    if (!node || !button) return
    node.name = id
    button.setData(row)
    this.btnMap.set(btnId, button)
    box.addChild(node, box.children.filter(other => rowOf(other) <= rowId).length)
  }
}
