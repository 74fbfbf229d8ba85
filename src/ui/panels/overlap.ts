import type { Node } from '../../engine/Node'
import { boxOf } from '../../engine/page/boxOf'
import { PageSkin } from '../../engine/page/PageSkin'

/** What there is to read of a notice; some hang from a point. */
const bodyOf = ({ skin }: Node) =>
  skin instanceof PageSkin ? boxOf(skin.el.querySelector<HTMLElement>('.tip') ?? skin.el) : null

/** Whether one notice covers something of the other. */
export function isOver(one: Node, other: Node): boolean {
  const [a, b] = [bodyOf(one), bodyOf(other)]
  if (!a || !b) return false
  const isWithin = (from: number, size: number, at: number, length: number) =>
    from < at + length && at < from + size
  return isWithin(a.x, a.width, b.x, b.width) && isWithin(a.y, a.height, b.y, b.height)
}
