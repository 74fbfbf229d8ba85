import type { Node } from '../Node'
import { PageSkin } from './PageSkin'

/**
 * A finger on its middle would reach it: it is drawn, its list isn't scrolled away, and no window lies over it. Asks the
 * page for its layout, so not for every frame.
 */
export function isWithinReach(node: Node): boolean {
  if (!node.running) return false
  if (!(node.skin instanceof PageSkin)) return true
  const { el } = node.skin
  const { x, y, width, height } = el.getBoundingClientRect()
  const hit = width && height ? document.elementFromPoint(x + width / 2, y + height / 2) : null
  return hit !== null && (el.contains(hit) || hit.contains(el))
}
