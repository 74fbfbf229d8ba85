import { type Body, decodeAs, encodeAs, type Message, type MessageName } from '../../../protocol/codec'

/** A message as it arrives: what the server left out has its neutral value. */
export const message = <N extends MessageName>(name: N, body: Body<Message<N>> = {} as never): Message<N> =>
  decodeAs(name, encodeAs(name, body))
