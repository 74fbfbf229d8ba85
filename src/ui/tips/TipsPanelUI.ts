import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import type { Node } from '../../engine/Node'
import type { Touch } from '../../engine/touch'
import { PANEL_ID } from '../panels/PANEL_ID'
import type { UIBase } from '../panels/UIBase'
import { UIPanel } from '../panels/UIPanel'
import { builtView, linkedItemView } from './tipsViews'

/** The parts of the view for equipment: two pieces with their suits, the second piece of a pair, and the menu. */
interface EquipTips extends UIBase {
  readonly touch_blok_tips1_content?: Node
  readonly touch_blok_tips1_suit?: Node
  readonly touch_blok_tips2_content?: Node
  readonly touch_blok_tips2_suit?: Node
  readonly touch_blok_tips3_content?: Node
  readonly itemMenus?: { readonly node: Node }
}

/** A tip in a window of its own, for items that aren't in a slot, such as links in the chat. */
export default class TipsPanel extends UIPanel {
  readonly subNode = this.child('subNode')
  /** The view of the item. Null until it is loaded. */
  subUI: UIBase | null = null
  #viewId = ''

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => this.#onDown(touch))
  }

  override refresh(item: unknown): void {
    const viewId = builtView(linkedItemView(item))
    this.#viewId = viewId ?? ''
    this.subUI = null
    this.subNode.active = viewId !== null
    if (!viewId) return
    this.showSubUI(viewId, this.subNode, item, ({ view }) => {
      view.dataSource = item
      this.subUI = view
    })
  }

  /** Closes the window by a press next to the item. */
  #onDown(touch: Touch): void {
    // the view belongs to a later room; if it fails here, that is reported, and the window stays open
    GameUtils.attempt(() => {
      if (!this.#isOnView(touch)) this.closeSelf()
    })
  }

  #isOnView(touch: Touch): boolean {
    if (!this.subUI) return false
    // the view for equipment says itself which of its parts count
    if (this.#viewId !== PANEL_ID.EquipTips) return touch.isOn(this.node)
    const view = this.subUI as EquipTips
    const areas = [
      view.touch_blok_tips1_content,
      view.touch_blok_tips1_suit,
      view.touch_blok_tips2_content,
      view.touch_blok_tips2_suit,
      view.touch_blok_tips3_content,
      view.itemMenus?.node,
    ]
    return areas.some(area => touch.isOn(area))
  }
}
