import { ConfigAPI } from '../../core/ConfigAPI'
import type { Node } from '../../engine/Node'
import UIManager from '../../ui/panels/UIManager'
import type { GuideArrowRow } from './tables'

/** The top of the interface: the node in which all layers stand. */
export const root = (): Node | null => UIManager.instance?.node.parent ?? null

const wayOf = ({ node, mNode }: GuideArrowRow): readonly string[] => (ConfigAPI.isMobile && mNode) || node

/** Some steps are for one layout only. */
export const isForLayout = (row: GuideArrowRow): boolean => wayOf(row).length > 0

/** What the step points at in the layout of the player; nothing while a node on the way is missing or hidden. */
export function targetOf(row: GuideArrowRow): Node | null {
  const top = root()
  const names = wayOf(row).flatMap(path => path.split('/'))
  return top && names.length ? follow(top, names) : null
}

/**
 * Rows of a list share their name, so the way may begin in any of them: "BagCell/item/iconBetter/.." is the slot of the
 * one that has the mark. "*" is any name.
 */
function follow(from: Node, [name, ...rest]: readonly string[]): Node | null {
  if (name === undefined) return from
  if (name === '..') return from.parent && follow(from.parent, rest)
  for (const child of from.children) {
    if (!child.active || !child.isValid || (name !== '*' && name !== child.name)) continue
    const found = follow(child, rest)
    if (found) return found
  }
  return null
}
