import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { GoalReward } from './tables'

/** Whether the points of the day have earned something that waits. The server says so, or is asked. */
export const activeness = {
  huoyueduRed: false,

  note(isDue: boolean): void {
    activeness.huoyueduRed = isDue
    RedPointManager.getInstance().checkRedPointById(RedPointId.huoyuedu)
  },
  refreshHuoyuedu(): void {
    if (!SysOpenManager.instance.isOpenById('so_mubiao')) return
    NetAPI.sendMsgCallBack(ProtoId.C_773, null, (reply, result) => {
      if (result === 0) activeness.note(reply?.list.some(one => one.status === GoalReward.WAITS) ?? false)
    })
  },
}
