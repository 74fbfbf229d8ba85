import { Node } from '../engine/Node'
import { Sprite } from '../engine/page/Sprite'
import { scenes } from '../engine/page/scenes'
import { widget } from '../engine/page/View'
import type { Touch } from '../engine/touch'
import { covers, DragGroup, type Draggable, itemOf } from './dragging'

const SIZE = 56

/** Draws what is being dragged and finds where it was dropped. */
export class DragManager {
  /** The real id of the bag item being dragged. */
  static dragId = ''
  static #image: Node | null = null
  static readonly #targets = new Map<number, Draggable>()

  static registerDropView(target: Draggable): void {
    DragManager.#targets.set(target.uid, target)
  }
  static removeDropView(target: Draggable): void {
    DragManager.#targets.delete(target.uid)
  }

  static startDrag(touch: Touch, source: Draggable): void {
    const item = itemOf(source)
    if (!item) return
    if (source.dragGroup === DragGroup.Bag) DragManager.dragId = item.realId ?? ''
    const image = DragManager.#imageNode()
    if (!image) return
    widget(image, Sprite).frame = source.dragSpriteFrame
    image.active = true
    DragManager.onDrag(touch, source)
  }

  static #imageNode(): Node | null {
    const { canvas } = scenes
    if (!canvas) return null
    if (!DragManager.#image?.isValid) {
      const image = canvas.addChild(new Node('Drag'))
      image.setSize(SIZE, SIZE)
      image.zIndex = 1000
      DragManager.#image = image
    }
    return DragManager.#image
  }

  static onDrag(touch: Touch, source: Draggable): void {
    source.dragPosition = { x: touch.x, y: touch.y }
    const { canvas } = scenes
    const at = canvas?.fromScreen(touch.x, touch.y)
    if (at) DragManager.#image?.setPosition(at.x, at.y)
  }

  static endDrag(_touch: Touch, source: Draggable): void {
    if (!itemOf(source)) return
    let hit = false
    for (const target of [...DragManager.#targets.values()]) {
      if (!covers(target.node, source.dragPosition)) continue
      hit = true
      if (target !== source) target.onItemDrop(source)
    }
    if (!hit && (source.dragGroup === DragGroup.Bag || source.dragGroup === DragGroup.HotKey))
      source.onItemDelete()
    DragManager.clearDragForce()
  }

  static clearDrag(realId: string): void {
    if (realId && realId === DragManager.dragId) DragManager.clearDragForce()
  }
  static clearDragForce(): void {
    DragManager.dragId = ''
    if (DragManager.#image?.isValid) DragManager.#image.active = false
  }
}
