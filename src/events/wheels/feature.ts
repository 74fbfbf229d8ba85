// Wheels of luck.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { luck } from './luck'

export default feature({
  /** Lighting one opens their window, and closes it again. */
  messages: { [ProtoId.S_278]: body => UIManager.instance?.showOrHidePanel(PANEL_ID.NYPaoZhuPanel, body) },
  loggedIn: luck.forget,
})
