import { ConfigAPI } from '../../core/ConfigAPI'
import type { Node } from '../../engine/Node'
import UIManager from '../../ui/panels/UIManager'
import type { GuideArrowRow } from './tables'

/** The root node of the interface, which contains all layers. */
export const root = (): Node | null => UIManager.instance?.node.parent ?? null

const pathOf = ({ node, mNode }: GuideArrowRow): readonly string[] => (ConfigAPI.isMobile && mNode) || node

/** Whether a step exists in the current layout. */
export const isForLayout = (row: GuideArrowRow): boolean => pathOf(row).length > 0

/** The target node of a step, or null while a node on its path is missing or hidden. */
export function targetOf(row: GuideArrowRow): Node | null {
  const top = root()
  const names = pathOf(row).flatMap(path => path.split('/'))
  return top && names.length ? findNode(top, names) : null
}

/**
 * Finds a node by a path of names. Rows of a list have the same name, so all of them are tried:
 * "BagCell/item/iconBetter/.." is the `item` of the first cell that shows `iconBetter`. "*" stands for any name.
 */
function findNode(from: Node, [name, ...rest]: readonly string[]): Node | null {
  if (name === undefined) return from
  if (name === '..') return from.parent && findNode(from.parent, rest)
  for (const child of from.children) {
    if (!child.active || !child.isValid || (name !== '*' && name !== child.name)) continue
    const node = findNode(child, rest)
    if (node) return node
  }
  return null
}
