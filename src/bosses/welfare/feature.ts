// The welfare bosses (福利BOSS): shows the prizes of a defeated one.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { won } from './welfare'

export default feature({
  messages: {
    [ProtoId.S_176](message) {
      won.last = message
      UIManager.instance?.showPanel(PANEL_ID.FuLiBossRewardPanel)
    },
  },
})
