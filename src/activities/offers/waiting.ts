import type { ReplyOf } from '../../../protocol/codec'
import type { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'

/** The ids of the gifts and recharges that are paid for, but wait for room in the bag. */
let waiting: ReplyOf<ProtoId.S_316>['waiting'] = []
/** Whether a gift or a recharge is paid for, but waits for room in the bag. */
export const isWaitingForRoom = (id: number): boolean => waiting.includes(id)

/** Saves the new list. If a purchase was added, the pages update their offers as after any other purchase. */
export function savePurchasesWaitingForRoom(message: ReplyOf<ProtoId.S_316>): void {
  const hasNewPurchase = message.waiting.some(id => !isWaitingForRoom(id))
  waiting = message.waiting
  if (hasNewPurchase) EventUtils.instance.emit(EventType.RECHARGE_SUCCESS)
}
