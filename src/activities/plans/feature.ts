// Investments: bought once, they pay back for days.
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
      // what it pays back has a dot
      if (bought.length) findStage(bought, stage => ActiveManager.instance.updateActiveStatus(stage))
    },
    // the button is there again after each login
    ACTIVE_LISTED() {
      if (SysOpenManager.instance.checkSysHasOpened('so_tongtianjijin')) askFund()
    },
  },
})
