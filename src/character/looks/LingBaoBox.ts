import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { widget } from '../../engine/page/View'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import BagCell from '../../items/bag/BagCell'
import { ItemIndex } from '../../items/things/ItemConst'
import { type Slot, showWorn, wornIn } from '../../items/worn/wornSlot'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TipsComp } from '../../ui/tips/TipsComp'

const { lingbao } = ItemIndex

/** Four of the worn spirit treasures, beginning with the slot that the page's html names: `data-first="4"`. */
export default class LingBaoBox extends ComponentBase {
  static override readonly className: string = 'LingBaoBox'

  readonly cells = [0, 1, 2, 3].map(i => this.part(`cell${i}`, BagCell))
  readonly #first = Number(this.node.settings.first ?? 0)

  override onLoad(): void {
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.WEIDUI_CHANGE, changed => changed.includes(lingbao) && this.#draw())
    events.addEvent(EventType.SYSTEM_OPEN, () => this.#draw())
    this.#draw()
  }

  #draw(): void {
    this.node.active = SysOpenManager.instance.isOpenById('so_lingbao')
    for (const [i, cell] of this.cells.entries()) {
      const slot: Slot = [lingbao, this.#first + i]
      const item = wornIn(slot)
      cell.node.active = !!item
      if (item) showWorn(cell, widget(cell.node, TipsComp), slot, item)
    }
  }
}
