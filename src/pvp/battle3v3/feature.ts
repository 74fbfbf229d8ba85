// Fights of three against three (问鼎天下): opens and updates their windows when the server reports a change.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { NetAPI } from '../../core/net/NetAPI'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

export default feature({
  messages: {
    // the team has changed: the open window is created again
    [ProtoId.S_943]() {
      const ui = UIManager.instance
      if (!ui?.isOpened(PANEL_ID.Battle3v3Panel)) return
      ui.closePanel(PANEL_ID.Battle3v3Panel)
      ui.showPanel(PANEL_ID.Battle3v3Panel)
    },
    [ProtoId.S_944]({ teamId }) {
      if (teamId) UIManager.instance?.showPanel(PANEL_ID.Battle3v3Panel)
    },
    [ProtoId.S_948]: message => UIManager.instance?.showPanel(PANEL_ID.Battle3v3ResultPanel, message),
  },
  results: {
    [ProtoId.S_945](result) {
      if (result === 0) EventUtils.instance.emit(EventType.BATTLE_3V3_MATCH_CHANGE)
      // the team may have changed since the page was drawn
      else NetAPI.sendMsg(ProtoId.C_942)
    },
  },
})
