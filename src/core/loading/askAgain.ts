import { isOutdated } from '../../engine/page/outdated'
import { parts } from '../../engine/page/parts'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import type { Events } from '../events'

type Ask = (...question: Events['MAIN_BEFOR_ERR']) => void
const ask: Ask = (...question) => EventUtils.instance.emit(EventType.MAIN_BEFOR_ERR, ...question)

/**
 * Something without which the game can't go on didn't come: the player decides when to try again. After an update of the game
 * it is gone for good, and only a new page helps.
 */
export async function askAgain(text: string, again: () => void, say = ask): Promise<void> {
  if (!(await isOutdated())) return say(text, again, { okStr: '重 试' })
  const renew = () => parts.restart().catch(() => askAgain(text, again, say))
  say('游戏已更新，重新进入后继续', renew, { okStr: '重新进入' })
}
