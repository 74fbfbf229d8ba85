// The red dot of the daily goals. The pages of the daily hall are in the other files.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { activeness } from './activeness'

export default feature({
  messages: {
    // The player's points have changed. The server doesn't send this at present: S_874 reports that a prize is waiting.
    [ProtoId.S_774]: activeness.refreshHuoyuedu,
    // whether a prize can be claimed
    [ProtoId.S_874]({ isWaiting }) {
      if (SysOpenManager.instance.isOpenById('so_mubiao')) activeness.setDot(isWaiting === 1)
    },
  },
  redDots: {
    huoyuedu: { hint: 'so_huoyuedu', isDue: () => activeness.huoyueduRed },
  },
  ready: activeness.refreshHuoyuedu,
  newDay: activeness.refreshHuoyuedu,
  ended: () => void (activeness.huoyueduRed = false),
})
