import { GameUtils } from '../../core/GameUtils'
import type { Node } from '../../engine/Node'
import { mark } from '../../engine/page/PageSkin'
import { ResourceCompManager, SheetName } from '../../ui/notices/ResourceCompManager'

const DOT = 'redpoint'

export class RedPointManager {
  /** For windows that decide about a dot themselves. It sits in the node's upper right corner unless told where. */
  static showOrHideRed(node: Node, show: boolean, pos: { x: number; y: number } | null = null): void {
    try {
      const dot = node.find(DOT) ?? (show ? addDot(node, pos) : null)
      if (dot) dot.active = show
    } catch (error) {
      GameUtils.reportError(error)
    }
  }
}

function addDot(node: Node, pos: { x: number; y: number } | null): Node {
  const dot = ResourceCompManager.createImg(SheetName.COMMON, 'com_red')
  dot.name = DOT
  node.addChild(dot)
  mark(dot, 'dot')
  if (pos) dot.setPosition(pos.x, pos.y)
  else mark(dot, 'corner')
  return dot
}
