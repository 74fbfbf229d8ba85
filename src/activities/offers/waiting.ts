import type { ReplyOf } from '../../../protocol/codec'
import type { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'

/** What is paid for and waits for room in the bag, by the ids of gifts and recharges. */
let waiting: ReplyOf<ProtoId.S_316>['waiting'] = []
export const waitsForRoom = (id: number): boolean => waiting.includes(id)

/** Pages read anew what they sell. What has come is told as every purchase. */
export function noteWaiting(told: ReplyOf<ProtoId.S_316>): void {
  const isMore = told.waiting.some(id => !waitsForRoom(id))
  waiting = told.waiting
  if (isMore) EventUtils.instance.emit(EventType.RECHARGE_SUCCESS)
}
