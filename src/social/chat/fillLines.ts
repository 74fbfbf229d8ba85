import './line.css'
import type { ListComp } from '../../ui/widgets/ListComp'
import type { ChatItem } from './ChatItem'
import type { ChatRecord } from './ChatManager'

/** Within this distance of the end a player reads the latest lines. */
const NEAR = 40

/** Stays in place while older lines are read; follows the talk otherwise. */
export function fillLines(
  list: ListComp<ChatRecord, ChatItem>,
  lines: readonly ChatRecord[],
  toEnd = false,
): void {
  const { scrollView } = list
  const follows = toEnd || scrollView.getMaxScrollOffset().y - scrollView.getScrollOffset().y < NEAR
  list.data = lines
  if (follows) list.scrollTo(list.count)
}
