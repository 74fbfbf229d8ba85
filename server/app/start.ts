// Requests that a client sends when its main screen opens.
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { resendStateSoon } from '../playerState'

export default feature({
  requests: {
    [ProtoId.C_5]: player => player.game.welcome(player),
    [ProtoId.C_6]: () => null,
    [ProtoId.C_42]: resendStateSoon,
  },
})
