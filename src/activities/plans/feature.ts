// Investments: bought once, they pay back for days.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { ActiveManager } from '../state/ActiveManager'
import { askFund, closeWhenDone } from './fund'

export default feature({
  events: {
    [ProtoId.S_282](result, message) {
      if (result === 0) ActiveManager.instance.tongTianTaIsBuy = message?.list ?? []
      closeWhenDone()
    },
    // the button is there again after each login
    ACTIVE_LISTED() {
      if (SysOpenManager.instance.checkSysHasOpened('so_tongtianjijin')) askFund()
    },
  },
})
