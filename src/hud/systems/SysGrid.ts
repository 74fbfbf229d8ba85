import { SYS_AREA_M } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { features } from '../../core/features'
import type { Node } from '../../engine/Node'
import { prefabs } from '../../engine/page/prefabs'
import { redPointManager } from '../../needs/redPointManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { RedPointComp } from '../redpoints/RedPointComp'
import type { SysOpenRow } from '../tables'
import SysBtn from './mobile/SysBtn'
import { SysOpenManager } from './SysOpenManager'
import { buttonOf, leadsSomewhere } from './systemButtons'

/** The buttons of open systems on the phone, in seven columns. */
export class SysGrid extends ComponentBase {
  static override readonly className: string = 'SysGrid'

  readonly columns = [0, 1, 2, 3, 4, 5, 6].map(i => this.child(`node${i}`))
  /** The buttons by the name of their picture. */
  readonly btnMap = new Map<string, Node>()
  #totalDot: RedPointComp | null = null

  /** Adds the buttons of all open systems, and later of those that open. `totalDot` is lit while one of theirs is. */
  fill(totalDot: RedPointComp): void {
    this.#totalDot = totalDot
    const rows = SysOpenManager.instance.getAllData()
    for (const row of rows) if (row.isOpen || row.alwaysShow === 1) this.#add(row)
    // an open system without a button may have a parent that isn't open itself
    for (const row of rows) if (row.isOpen && row.parentId) this.#onOpen(row)
    EventProxy.create(this.node).addEvent(EventType.SYSTEM_OPEN, this.#onOpen, this)
  }
  /** Adds the button of a new system, unless it or its parent has one. */
  #onOpen(row: SysOpenRow): void {
    const shown = buttonOf(row)
    if (!this.btnMap.has(shown.mBtnId ?? '')) this.#add(shown)
  }

  /** Adds a button. It stays when its system closes, and then shows the reason. */
  #add(row: SysOpenRow): void {
    const { id, mAid, mBtnId, mColId = 0 } = row
    const column = this.columns[mColId - 1]
    if (mAid !== SYS_AREA_M.RIGHT_BOTTOM || !mBtnId || !column || !leadsSomewhere(row)) return
    const node = prefabs.get('mainui/mobile/SysBtn')?.make()
    const button = node?.getComponent(SysBtn)
    if (!node || !button) return
    node.name = id
    this.btnMap.set(mBtnId, node)
    button.setData(row)
    column.addChild(node, column.children.filter(other => rowOf(other) <= rowOf(node)).length)
    // added before the button's own dot, whose first check also updates the total
    features.whenLoaded(() => this.#totalDot?.watchAlso(redPointManager.dotsOf(id)))
    button.setRedPointId()
  }
}

const rowOf = (node: Node): number => node.getComponent(SysBtn)?.row?.mRowId ?? 0
