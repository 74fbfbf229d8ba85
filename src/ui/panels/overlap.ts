import type { Node } from '../../engine/Node'
import { boxOf } from '../../engine/page/boxOf'
import { PageSkin } from '../../engine/page/PageSkin'

/** The visible rectangle of a notice. Some notices consist of a point with a tip. */
const rectangleOf = ({ skin }: Node) =>
  skin instanceof PageSkin ? boxOf(skin.el.querySelector<HTMLElement>('.tip') ?? skin.el) : null

/** Whether two notices cover each other. */
export function isOver(first: Node, second: Node): boolean {
  const [a, b] = [rectangleOf(first), rectangleOf(second)]
  if (!a || !b) return false
  const overlaps = (from: number, size: number, at: number, length: number) =>
    from < at + length && at < from + size
  return overlaps(a.x, a.width, b.x, b.width) && overlaps(a.y, a.height, b.y, b.height)
}
