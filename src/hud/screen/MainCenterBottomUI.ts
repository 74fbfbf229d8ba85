import { CmdUtils } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { PoolManager, PoolType } from '../../core/PoolManager'
import type { Node } from '../../engine/Node'
import { UIBase } from '../../ui/panels/UIBase'
import MenuBtn from '../systems/MenuBtn'
import { SysOpenManager } from '../systems/SysOpenManager'
import { leadsSomewhere } from '../systems/systemButtons'
import type { SysOpenRow } from '../tables'
import { toggleAutoFight } from './AutoBox'
import { showSlots, takeSkill } from './quickCells'

const CELLS = 12
const SKILLS = 6
const HANG_UP_KEY = 'Z'

/** The bar at the bottom of the desktop: quick slots, automatic fighting, features with their keys. */
export default class MainCenterBottom extends UIBase {
  static override readonly className: string = 'MainCenterBottom'

  readonly btn_guaji = this.button('btn_guaji', toggleAutoFight)
  /** By the area that the rows name. */
  readonly boxes: Readonly<Record<number, Node>> = { 1: this.child('boxBtn0'), 2: this.child('boxBtn1') }
  readonly btnMap = new Map<string, MenuBtn>()

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.KEY_DOWN, code => this.#onKey(String.fromCharCode(code)))
    events.addEvent(EventType.REFRESH_QUICKCELL, () => showSlots(this.node, CELLS, SKILLS))
    events.addEvent(EventType.SKILL_NEW_ADD, skill => takeSkill(this.node, skill, CELLS))
    events.addEvent(EventType.SYSTEM_OPEN, this.#onOpen, this)
    const rows = SysOpenManager.instance.getAllData()
    for (const row of rows) if (row.isOpen || row.alwaysShow === 1) this.#show(row)
    for (const row of rows) if (row.isOpen && row.parentId) this.#onOpen(row)
    showSlots(this.node, CELLS, SKILLS)
  }

  #onKey(key: string): void {
    if (key === HANG_UP_KEY) {
      toggleAutoFight()
      return
    }
    const row = SysOpenManager.instance.getAllData().find(each => each.key?.[0] === key)
    if (row && SysOpenManager.instance.isOpenById(row.id)) CmdUtils.doCmd(row.cmd)
  }

  /** The button of its parent may stand for it. */
  #onOpen(row: SysOpenRow): void {
    this.#show((row.parentId && SysOpenManager.getOpenByDataId(row.parentId)) || row)
  }

  /** The button is made once, and stays. */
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
    const before = box.children.filter(
      other => (other.getComponent(MenuBtn)?.dataSource?.rowId ?? 0) <= rowId,
    )
    box.addChild(node, before.length)
  }
}
