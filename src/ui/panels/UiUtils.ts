import type { Node } from '../../engine/Node'
import type { EditBox } from '../../engine/page/EditBox'
import type { Toggle } from '../../engine/page/Toggle'
import { bindGestures, type Touch } from '../../engine/touch'
import { callByName } from './UIBase'

type Click = (touch: Touch) => void

/** Adds handlers for events of widgets. They are functions, or methods given by their name. */
export class UiUtils {
  static onAddEvent(node: Node, callback: Click): void {
    bindGestures(node, { click: callback }, UiUtils.onAddEvent)
  }
  static bindNode(node: Node, onClick?: Click, onDoubleClick?: Click, onLongPress?: Click): void {
    const gestures = { click: onClick, doubleClick: onDoubleClick, longPress: onLongPress }
    bindGestures(node, gestures, UiUtils.bindNode)
  }

  static bindToggleCheckClick(
    toggle: Toggle,
    node: Node,
    component: string,
    handler: string,
    data?: string,
  ): void {
    toggle.onChange(() => callByName(node, component, handler, toggle, data))
  }
  static bindEditBoxEnter(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onEnter(() => callByName(node, component, handler, box, data))
  }
  static bindEditBoxOver(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onEnd(() => callByName(node, component, handler, box, data))
  }
  static bindEditBoxStart(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onStart(() => callByName(node, component, handler, box, data))
  }
  /** The method receives the new text as its first argument. */
  static bindEditBoxInput(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onChange(text => callByName(node, component, handler, text, box, data))
  }
}
