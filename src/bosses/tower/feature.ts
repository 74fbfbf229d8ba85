import { ProtoId } from '../../../protocol/ids'
import { MsgType } from '../../config/enums'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { MapManager } from '../../world/map/MapManager'

export default feature({
  messages: {
    // a floor is settled
    [ProtoId.S_185](message) {
      if (message.state === 1) {
        if (GameAPI.selfData) GameAPI.selfData.tongtiantaInfo = message
        UIManager.instance?.showOrHidePanel(PANEL_ID.TongTianTaPassAwardView)
      } else {
        MsgManager.showMsg('挑战失败', MsgType.MOUSE_POS)
        MapManager.getInstance().leaveMap(GameAPI.curMapId)
      }
    },
  },
})
