import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { Disposer } from '../../engine/Emitter'
import { onTouch, type Touch } from '../../engine/touch'
import { ComponentBase } from '../panels/UIBase'
import { DragManager } from './DragManager'
import { DRAG_DISTANCE, DragGroup, type Draggable } from './dragging'

// for the subclasses, which need both
export { DragGroup }

/** Makes a node draggable with a mouse, and a target for dragged items. */
export class DragBase extends ComponentBase implements Draggable {
  static override readonly className: string = 'DragBase'

  dragGroup = DragGroup.None
  dataSource: unknown = null
  dragSpriteFrame = ''
  dragPosition = { x: 0, y: 0 }
  /** Called when something is dropped here. */
  onDropFun: ((source: Draggable) => void) | null = null
  #listeners: Disposer[] = []
  #pressed = false
  /** Whether the pointer has moved far enough since the press. */
  #dragging = false

  override onEnable(): void {
    DragManager.registerDropView(this)
  }
  override onDisable(): void {
    DragManager.removeDropView(this)
    this.#release()
  }

  get isDragAble(): boolean {
    return this.#listeners.length > 0
  }
  /** Turns dragging on or off. On phones it stays off, because a finger scrolls there. */
  set isDragAble(on: boolean) {
    if (on === this.isDragAble || (on && ConfigAPI.isMobile)) return
    for (const end of this.#listeners.splice(0)) end()
    this.#release()
    if (!on) return
    const { node } = this
    this.#listeners = [
      onTouch(node, 'touch-start', touch => this.#press(touch)),
      onTouch(node, 'touch-move', touch => this.#move(touch)),
      onTouch(node, 'touch-end', () => this.#end()),
      // when the system cancels a touch, or the button is released outside the page, nothing is dropped
      onTouch(node, 'touch-cancel', () => this.#release()),
    ]
  }

  /** Starts a press. Lists don't scroll until its end. */
  #press({ button }: Touch): void {
    // the right button opens a menu
    if (button) return
    this.#pressed = true
    EventUtils.instance.emit(EventType.SCROLL_DISABLE)
  }

  /** Ends a press. This is also called when the item disappears from the cell while it is held. */
  #release(): void {
    if (!this.#pressed) return
    this.#pressed = false
    EventUtils.instance.emit(EventType.SCROLL_ENABLE)
    if (this.#dragging) DragManager.clearDragForce()
    this.#dragging = false
  }

  #move(touch: Touch): void {
    if (!this.#pressed) return
    if (this.#dragging) DragManager.onDrag(touch, this)
    else if (Math.hypot(touch.x - touch.startX, touch.y - touch.startY) > DRAG_DISTANCE) {
      this.#dragging = true
      // the release won't be a click
      touch.noClick = true
      DragManager.startDrag(touch, this)
    }
  }

  #end(): void {
    if (this.#dragging) {
      this.#dragging = false
      DragManager.endDrag(this)
    }
    this.#release()
  }

  onItemDrop(source: Draggable): void {
    this.onDropFun?.(source)
  }
  onItemDelete(): void {}
}
