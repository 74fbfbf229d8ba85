// The requests of a client whose main screen has just opened.
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { resendStateSoon } from '../playerState'

export default feature({
  requests: {
    // reports that the main screen is ready for messages
    [ProtoId.C_5]: player => player.game.welcome(player),
    // only expects an answer
    [ProtoId.C_6]: () => null,
    // asks for the complete state, after the client has loaded the rest of its code
    [ProtoId.C_42]: resendStateSoon,
  },
})
