// Rooms in which a few players gather for a dungeon.
import { ProtoId } from '../../../protocol/ids'
import { callTo } from '../../combat/auto/roaming'
import { feature } from '../../core/feature'
import { KuaFuFuBenManager } from './KuaFuFuBenManager'

const manager = KuaFuFuBenManager.instance

export default feature({
  messages: {
    [ProtoId.S_569]: message => manager.setRoomList(message),
    [ProtoId.S_570]: message => manager.setRoomInfo(message),
  },
  events: { [ProtoId.S_156]: (result, room) => result === 0 && room?.fight && callTo(room.fight) },
  results: { [ProtoId.S_162]: result => result === 0 && manager.quitRoom() },
  ended: () => manager.forget(),
})
