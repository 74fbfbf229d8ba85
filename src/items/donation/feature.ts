// Donations (装备捐献): equipment that is given away for a reward, a few times a day.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'

export default feature({
  newDay: () => GameAPI.setPlayerValue(ATT.net_equipJuanXianCount, 0),
  events: {
    // this handler runs before that of the page, which needs the new count
    [ProtoId.S_339](result, message) {
      if (result === 0 && message) GameAPI.setPlayerValue(ATT.net_equipJuanXianCount, message.count)
    },
  },
})
