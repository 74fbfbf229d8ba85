// Equipment that is given away for a reward.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'

export default feature({
  newDay: () => GameAPI.setPlayerValue(ATT.net_equipJuanXianCount, 0),
  events: {
    // before the page, which hears it too
    [ProtoId.S_339](result, message) {
      if (result === 0 && message) GameAPI.setPlayerValue(ATT.net_equipJuanXianCount, message.count)
    },
  },
})
