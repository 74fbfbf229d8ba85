// What a thing of a constellation was cast anew to. It was paid for: it waits until the player keeps it or gives it up,
// also when the page was closed or the line broke meanwhile.
import type { IdentifyResp } from '../../../protocol/codec'
import { POP_CHECK_CONST } from '../../config/enums'
import type { Item } from '../../items/things/stock'
import { PopManager } from '../../ui/questions/PopManager'

export const casting = {
  waiting: null as IdentifyResp | null,
  /** Nothing is in sight that would go unasked. */
  isSave: true,

  take(result: IdentifyResp): void {
    casting.waiting = result.realId ? result : null
  },
  /** What waits for that piece: another one in its place can't become it. */
  of({ realId }: Item): IdentifyResp | null {
    return casting.waiting?.piece === realId ? casting.waiting : null
  },
  giveUp(): void {
    casting.waiting = null
    casting.isSave = true
  },
  /** Goes on when nothing is lost by it, or the player doesn't mind. */
  ask(go: () => void, stay?: () => void): void {
    if (casting.isSave) {
      go()
      return
    }
    const leave = () => {
      casting.giveUp()
      go()
    }
    PopManager.openPop('您有未保存的属性，确定要放弃吗？', leave, stay, {
      check: POP_CHECK_CONST.XINGXIU_CHONGZHU,
    })
  },
}
