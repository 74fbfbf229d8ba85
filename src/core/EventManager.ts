import type { Node } from '../engine/Node'
import type { Button } from '../engine/page/Button'
import type { EditBox } from '../engine/page/EditBox'
import type { Toggle } from '../engine/page/Toggle'
import { bindGestures, type Gestures } from '../engine/touch'

type Callback = () => unknown

const gestures = new WeakMap<Node, Gestures>()

/**
 * Adds gestures to those that the node has. A node can have one click and one double click; binding either again
 * replaces it.
 */
function bind(node: Node, added: Gestures): void {
  const all = { ...gestures.get(node), ...added }
  gestures.set(node, all)
  bindGestures(node, all, gestures)
}

/** Adds handlers for clicks and changes to single widgets. The handlers are removed with their widget. */
export class EventManager {
  static onClickNodeEvent(node: Node, handler: Callback, target?: unknown): void {
    bind(node, { click: () => handler.call(target) })
  }
  static onDoubleNodeEvent(node: Node, handler: Callback): void {
    bind(node, { doubleClick: () => handler() })
  }
  static onClickCompEvent(button: Button, handler: Callback, target?: unknown): void {
    button.onClick(() => handler.call(target))
  }

  /** The handler receives the toggle in its new state. */
  static onToggleCheckEvent(toggle: Toggle, handler: (toggle: Toggle) => unknown, target?: unknown): void {
    toggle.onChange(() => handler.call(target, toggle))
  }

  static onEditBoxBeganEvent(box: EditBox, handler: Callback, target?: unknown): void {
    box.onStart(() => handler.call(target))
  }
  static onEditBoxChangeEvent(box: EditBox, handler: Callback, target?: unknown): void {
    box.onChange(() => handler.call(target))
  }
  static onEditBoxEnterEvent(box: EditBox, handler: Callback, target?: unknown): void {
    box.onEnter(() => handler.call(target))
  }
  static onEditBoxOverEvent(box: EditBox, handler: Callback, target?: unknown): void {
    box.onEnd(() => handler.call(target))
  }
}
