// The wheels of luck. This file opens the wheel of firecrackers, and resets the list of rare prizes.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { rareWheelWins } from './rareWheelWins'

export default feature({
  /** Using a firecracker opens its wheel, or closes it if it is open. */
  messages: { [ProtoId.S_278]: body => UIManager.instance?.showOrHidePanel(PANEL_ID.NYPaoZhuPanel, body) },
  loggedIn: rareWheelWins.clear,
})
