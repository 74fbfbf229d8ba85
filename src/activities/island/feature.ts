import type { GodPlace } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ShortcutBtnType } from '../../config/enums'
import { feature } from '../../core/feature'
import { TimeManager } from '../../core/TimeManager'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'

/** Seconds for which the island calls. */
const CALLS = 120
let timer = 0
/** The newest call: a bubble that is there already keeps its click. */
let call: GodPlace | undefined

export default feature({
  messages: {
    [ProtoId.S_474](message) {
      call = message
      const answer = () => call && PopManager.openCangYueDao(call)
      UIManager.instance?.addTipsByShortcutBtn(ShortcutBtnType.Cangyuedao, answer)
      TimeManager.clearTimer(timer)
      const end = () => UIManager.instance?.removeTipsShortcutBtn(ShortcutBtnType.Cangyuedao)
      timer = TimeManager.doOnce(end, CALLS)
    },
  },
})
