// The invitation to the treasure island (苍月岛): a bubble on the main screen.
import type { GodPlace } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ShortcutBtnType } from '../../config/enums'
import { feature } from '../../core/feature'
import { TimeManager } from '../../core/TimeManager'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'

/** The seconds for which the bubble stays. */
const BUBBLE_SECONDS = 120
let timer = 0
/** The newest invitation. A bubble that is there already keeps its click handler, which reads this variable. */
let invitation: GodPlace | undefined

export default feature({
  messages: {
    [ProtoId.S_474](message) {
      invitation = message
      const open = () => invitation && PopManager.openCangYueDao(invitation)
      UIManager.instance?.addTipsByShortcutBtn(ShortcutBtnType.Cangyuedao, open)
      TimeManager.clearTimer(timer)
      const removeBubble = () => UIManager.instance?.removeTipsShortcutBtn(ShortcutBtnType.Cangyuedao)
      timer = TimeManager.doOnce(removeBubble, BUBBLE_SECONDS)
    },
  },
})
