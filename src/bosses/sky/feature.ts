// The sky tower (通天塔): the end of its fights, and its red dot.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { MsgType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { MapManager } from '../../world/map/MapManager'
import { checkTongTianTaRed } from './sky'

declare module '../../core/events' {
  interface Events {
    /** A reward of the tower was claimed. */
    TTT_REWARD_STATUS: []
  }
}

/** The state of a fight that the player has won. */
const WON = 1

export default feature({
  messages: {
    // a fight has ended
    [ProtoId.S_185](message) {
      if (message.state === WON) {
        GameAPI.me.tongtiantaInfo = message
        // after a lost connection the message may arrive twice: an open window goes on counting down
        UIManager.instance?.showPanel(PANEL_ID.TongTianTaPassAwardView)
      } else {
        MsgManager.showMsg('挑战失败', MsgType.MOUSE_POS)
        MapManager.getInstance().leaveMap(GameAPI.curMapId)
      }
    },
  },
  redDots: {
    tongtianta: {
      system: 'so_tongtianta',
      isDue: checkTongTianTaRed,
      // the message about a cleared layer emits no event: the dot is checked when the player enters the next map
      events: [EventType.TTT_REWARD_STATUS, EventType.MAP_ENTER, EventType.VEREDI_LEVEL_CHANGE],
      attributes: [ATT.tongtianta_day_reward_status, ATT.vereDiAttackValue],
    },
  },
})
