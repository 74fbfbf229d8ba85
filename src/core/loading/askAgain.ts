import { isOutdated } from '../../engine/page/outdated'
import { parts } from '../../engine/page/parts'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import type { Events } from '../events'

type ShowQuestion = (...question: Events['MAIN_BEFOR_ERR']) => void
const showQuestion: ShowQuestion = (...question) =>
  EventUtils.instance.emit(EventType.MAIN_BEFOR_ERR, ...question)

/**
 * Handles a missing file that the game can't do without: the player decides when to try again. If the game was updated
 * since the page was loaded, the file no longer exists, and the player is asked to reload the page.
 */
export async function askAgain(text: string, retry: () => void, show = showQuestion): Promise<void> {
  if (!(await isOutdated())) return show(text, retry, { okStr: '重 试' })
  const reload = () => parts.restart().catch(() => askAgain(text, retry, show))
  show('游戏已更新，重新进入后继续', reload, { okStr: '重新进入' })
}
