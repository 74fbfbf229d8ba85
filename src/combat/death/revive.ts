import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { hunt } from '../auto/hunt'
import { SelfControl } from '../auto/SelfControl'

/** Where the player revives: on the spot, at a safe point, or in town. The server uses the same numbers. */
export enum ReviveWay {
  HERE = 0,
  SAFE = 1,
  TOWN = 2,
}

/**
 * Asks the server to revive the player. On the spot he revives with the answer, otherwise with a later message. A player
 * whom an earlier request has revived already stays as he is. `flag` is always 0.
 */
export function revive(way: ReviveWay, flag = 0): void {
  // kept here, since any revival ends the hunt
  const { lostBoss } = hunt
  NetAPI.sendMsgCallBack(ProtoId.C_616, { way, flag }, (reply, result) => {
    const { self } = GameAPI
    if (way !== ReviveWay.HERE || !self) return
    if (result === 0 && reply) {
      // -1 means that the reply names no cell
      if (reply.x > -1 && reply.y > -1) {
        self.setAttValue(ATT.net_x, reply.x)
        self.setAttValue(ATT.net_y, reply.y)
      }
      self.notifyRelive()
    }
    // if only the answer was lost with the connection, he stands by now
    else if (result !== NetAPI.LOST || self.isDead()) return
    // he has paid to go on, and the boss is already striking at him
    if (lostBoss) SelfControl.getInstance().startAutoFight({ prey: lostBoss })
  })
}
