// The red dot of the welfare cards: lit while there are items to claim today.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_STATUS } from '../../config/enums'
import { feature } from '../../core/feature'
import { NetAPI } from '../../core/net/NetAPI'
import { ActiveManager } from '../state/ActiveManager'
import { CARDS } from './rules'

/** Saves for each card whether there are items to claim. */
function updateStatus(result: number, message: Message<'WelfareCardResponse'> | undefined): void {
  if (result !== 0) return
  const { Active_CanGet, Active_NotGet } = ACTIVE_STATUS
  const manager = ActiveManager.instance
  for (const { id, isDue } of message?.list ?? [])
    manager.updateSubActiveStatus(CARDS, String(id), isDue === 1 ? Active_CanGet : Active_NotGet)
  manager.updateActiveStatus(CARDS)
}

export default feature({
  events: {
    [ProtoId.S_235]: updateStatus,
    [ProtoId.S_236]: updateStatus,
    [ProtoId.S_237]: updateStatus,
    ACTIVE_LISTED() {
      if (ActiveManager.instance.getLeftTime(CARDS) > 0) NetAPI.sendMsg(ProtoId.C_235)
    },
  },
})
