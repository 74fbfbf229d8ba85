import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { GoalReward } from './tables'

/** The red dot of the daily goals: lit while a prize for their points can be claimed. */
export const activeness = {
  /** Whether the dot is lit. */
  huoyueduRed: false,

  setDot(isDue: boolean): void {
    activeness.huoyueduRed = isDue
    RedPointManager.getInstance().checkRedPointById(RedPointId.huoyuedu)
  },
  /** Requests the states of the prizes, and updates the dot. */
  refreshHuoyuedu(): void {
    if (!SysOpenManager.instance.isOpenById('so_mubiao')) return
    NetAPI.sendMsgCallBack(ProtoId.C_773, null, (reply, result) => {
      if (result === 0)
        activeness.setDot(reply?.list.some(reward => reward.status === GoalReward.WAITS) ?? false)
    })
  },
}
