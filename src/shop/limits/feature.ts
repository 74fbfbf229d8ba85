import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { NetAPI } from '../../core/net/NetAPI'

export default feature({
  /** What may still be bought today. */
  newDay: () => NetAPI.sendMsg(ProtoId.C_522),
})
