// Buffs: temporary effects on figures, such as shields and poison.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature, withMessage } from '../../core/feature'
import { fill } from '../../engine/needs'
import { buffManager } from '../../needs/buffManager'
import { BuffManager } from './BuffManager'

export default feature({
  fills: [fill(buffManager, BuffManager)],
  record: ({ id }, self) => BuffManager.initBuff(id, self.buffers),
  messages: {
    // some buffs of a figure have changed
    [ProtoId.S_613](message) {
      BuffManager.updateBuff(message)
      EventUtils.instance.emit(EventType.UPDATE_BUFF, message.id)
    },
  },
  results: {
    // The complete list of a figure's buffs, which counts whatever the result is. The server doesn't send it at
    // present.
    [ProtoId.S_614]: withMessage(message => {
      BuffManager.resetSelfBuffs(message)
      EventUtils.instance.emit(EventType.UPDATE_BUFF, message.id)
    }),
  },
})
