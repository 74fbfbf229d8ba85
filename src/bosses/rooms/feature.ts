// Rooms in which players gather for a dungeon (跨服副本).
import { ProtoId } from '../../../protocol/ids'
import { setNextWave } from '../../combat/auto/roaming'
import { feature } from '../../core/feature'
import { KuaFuFuBenManager } from './KuaFuFuBenManager'

const manager = KuaFuFuBenManager.instance

export default feature({
  messages: {
    [ProtoId.S_569]: message => manager.setRoomList(message),
    [ProtoId.S_570]: message => manager.setRoomInfo(message),
  },
  /**
   * The panel beside the fight handles this message, too. Here the automatic fight learns where the next enemies are.
   */
  events: { [ProtoId.S_156]: (result, room) => result === 0 && room?.fight && setNextWave(room.fight) },
  /** This message is empty, so `messages` would ignore it. */
  results: { [ProtoId.S_162]: result => result === 0 && manager.quitRoom() },
  ended: () => manager.forget(),
})
