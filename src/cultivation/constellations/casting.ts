// The undecided result of recasting a piece of a constellation. It was paid for, so it is kept until the player accepts
// or discards it, even if the page is closed or the connection lost.
import type { IdentifyResp } from '../../../protocol/codec'
import { POP_CHECK_CONST } from '../../config/enums'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { Item } from '../../items/things/stock'
import { PopManager } from '../../ui/questions/PopManager'

/**
 * The setting with the time of the last discarded result. The server doesn't know of it, and sends the result at each
 * login.
 */
const DISCARDED = 'xingxiuGivenUp'

/** The undecided result of recasting, and the question before it is lost. */
export const casting = {
  /** The last result that the server sent. */
  received: null as IdentifyResp | null,
  /** Whether the player can leave the page without losing a result that he hasn't decided about. */
  isSave: true,

  take(result: IdentifyResp): void {
    casting.received = result.id ? result : null
  },
  /** The result that the player hasn't decided about. */
  get waiting(): IdentifyResp | null {
    const { received } = casting
    const isDiscarded = received?.time === UserConfigManager.getConfigVal(DISCARDED, -1)
    return isDiscarded ? null : received
  },
  /** The undecided result for that piece. It can't be applied to another piece in the same slot. */
  of({ realId }: Item): IdentifyResp | null {
    return casting.waiting?.piece === realId ? casting.waiting : null
  },
  /** Called when the player has accepted or discarded the result. If the server sends it again, it is ignored. */
  forget(): void {
    if (casting.received) UserConfigManager.setConfig(DISCARDED, casting.received.time)
    casting.received = null
    casting.isSave = true
  },
  /** Runs `go` at once if no result would be lost, otherwise only if the player confirms that he discards it. */
  ask(go: () => void, stay?: () => void): void {
    if (casting.isSave) {
      go()
      return
    }
    const leave = () => {
      casting.forget()
      go()
    }
    PopManager.openPop('您有未保存的属性，确定要放弃吗？', leave, {
      onCancel: stay,
      check: POP_CHECK_CONST.XINGXIU_CHONGZHU,
    })
  },
}
