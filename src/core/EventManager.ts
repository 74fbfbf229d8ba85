import type { Node } from '../engine/Node'
import type { Button } from '../engine/page/Button'
import type { EditBox } from '../engine/page/EditBox'
import type { Toggle } from '../engine/page/Toggle'
import { bindGestures, type Gestures } from '../engine/touch'

type Call = () => unknown

const gestures = new WeakMap<Node, Gestures>()

/** A click and a double click stand side by side; binding one of them again replaces it. */
function bind(node: Node, added: Gestures): void {
  const all = { ...gestures.get(node), ...added }
  gestures.set(node, all)
  bindGestures(node, all, gestures)
}

/** Ties handlers to the clicks and changes of single widgets; they end with their widget. */
export class EventManager {
  static onClickNodeEvent(node: Node, handler: Call, target?: unknown): void {
    bind(node, { click: () => handler.call(target) })
  }
  static onDoubleNodeEvent(node: Node, handler: Call): void {
    bind(node, { doubleClick: () => handler() })
  }
  static onClickCompEvent(button: Button, handler: Call, target?: unknown): void {
    button.onClick(() => handler.call(target))
  }

  /** The handler gets the toggle in its new state. */
  static onToggleCheckEvent(toggle: Toggle, handler: (toggle: Toggle) => unknown, target?: unknown): void {
    toggle.onChange(() => handler.call(target, toggle))
  }

  static onEditBoxBeganEvent(box: EditBox, handler: Call, target?: unknown): void {
    box.onStart(() => handler.call(target))
  }
  static onEditBoxChangeEvent(box: EditBox, handler: Call, target?: unknown): void {
    box.onChange(() => handler.call(target))
  }
  static onEditBoxEnterEvent(box: EditBox, handler: Call, target?: unknown): void {
    box.onEnter(() => handler.call(target))
  }
  static onEditBoxOverEvent(box: EditBox, handler: Call, target?: unknown): void {
    box.onEnd(() => handler.call(target))
  }
}
