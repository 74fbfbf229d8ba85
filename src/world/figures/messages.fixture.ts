import { type Body, decodeAs, encodeAs, type Message, type MessageName } from '../../../protocol/codec'

/** A message as the client receives it: fields that the server left out have their default values. */
export const message = <N extends MessageName>(name: N, body: Body<Message<N>> = {} as never): Message<N> =>
  decodeAs(name, encodeAs(name, body))
