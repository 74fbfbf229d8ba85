import type { Node } from '../../engine/Node'

/** The window, page or tracker in which a node lies. */
export function viewOf(node: Node | null): Node | undefined {
  for (let at = node; at; at = at.parent) if (at.getComponent('UIBase')) return at
  return undefined
}
