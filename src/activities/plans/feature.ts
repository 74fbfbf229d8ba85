// The button and the red dot of the sky tower's fund (通天基金).
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { ActiveManager } from '../state/ActiveManager'
import { askFund, findStage, hasStages } from './fund'

export default feature({
  offers: { so_tongtianjijin: hasStages },
  events: {
    [ProtoId.S_282](result, message) {
      if (result !== 0) return
      const bought = message?.list ?? []
      ActiveManager.instance.tongTianTaIsBuy = bought
      // updates the red dot of the current stage
      if (bought.length) findStage(bought, stage => ActiveManager.instance.updateActiveStatus(stage))
    },
    // the state of the button must be requested after each login
    ACTIVE_LISTED() {
      if (SysOpenManager.instance.checkSysHasOpened('so_tongtianjijin')) askFund()
    },
  },
})
