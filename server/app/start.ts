// What a client asks for as its main screen opens, for as long as the features behind it have nothing to tell.
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { tellAnew } from '../tidings'

export default feature({
  requests: {
    [ProtoId.C_5]: player => player.game.welcome(player),
    [ProtoId.C_6]: () => null,
    [ProtoId.C_42]: tellAnew,
  },
})
