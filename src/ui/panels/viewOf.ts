import type { Node } from '../../engine/Node'

/** The window, page or tracker that contains a node. */
export function viewOf(node: Node | null): Node | undefined {
  for (let current = node; current; current = current.parent)
    if (current.getComponent('UIBase')) return current
  return undefined
}
