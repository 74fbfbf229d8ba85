import type { Node } from '../../engine/Node'
import type { EditBox } from '../../engine/page/EditBox'
import type { Toggle } from '../../engine/page/Toggle'
import { bindGestures, type Touch } from '../../engine/touch'
import { callByName } from './UIBase'

type Click = (touch: Touch) => void

/**
 * Adds handlers for events of widgets, for components that don't extend `UIBase`, which has methods for this. The
 * handlers are functions, or methods given by their name: `handler` of the component named `component` on `node`. Such
 * a method also receives `data`.
 */
export class UiUtils {
  /** Sets a node's click handler. It replaces the one that this function has set before. */
  static onAddEvent(node: Node, callback: Click): void {
    bindGestures(node, { click: callback }, UiUtils.onAddEvent)
  }
  /** Sets a node's handlers. They replace those that this function has set before. */
  static bindNode(node: Node, onClick?: Click, onDoubleClick?: Click, onLongPress?: Click): void {
    const gestures = { click: onClick, doubleClick: onDoubleClick, longPress: onLongPress }
    bindGestures(node, gestures, UiUtils.bindNode)
  }

  // nothing uses the methods below yet

  static bindToggleCheckClick(
    toggle: Toggle,
    node: Node,
    component: string,
    handler: string,
    data?: string,
  ): void {
    toggle.onChange(() => callByName(node, component, handler, toggle, data))
  }
  /** The method is called when the player presses Enter in the box. */
  static bindEditBoxEnter(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onEnter(() => callByName(node, component, handler, box, data))
  }
  /** The method is called when the player leaves the box. */
  static bindEditBoxOver(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onEnd(() => callByName(node, component, handler, box, data))
  }
  /** The method is called when the player enters the box. */
  static bindEditBoxStart(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onStart(() => callByName(node, component, handler, box, data))
  }
  /** The method is called for each change of the text, which it receives first. */
  static bindEditBoxInput(box: EditBox, node: Node, component: string, handler: string, data?: string): void {
    box.onChange(text => callByName(node, component, handler, text, box, data))
  }
}
