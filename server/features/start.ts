// What a client asks for as its main screen opens, for as long as the features behind it have nothing to tell.
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'

export default feature({
  requests: {
    [ProtoId.C_5]: player => player.game.announce('ready', player),
    [ProtoId.C_6]: () => null,
    // no guild, nothing refined
    [ProtoId.C_653]: () => null,
    [ProtoId.C_877]: () => ({}),
    // no event is open, nothing to claim, no offer
    [ProtoId.C_102]: () => ({}),
    [ProtoId.C_250]: () => ({}),
    [ProtoId.C_203]: () => ({}),
    [ProtoId.C_228]: () => ({}),
    [ProtoId.C_249]: (_player, { strValue }) => ({ strValue, intValue: 0 }),
  },
})
