import { type Body, decodeReply, encodeRequest, type ReplyOf, type RequestOf } from '../../../protocol/codec'

/** The codec from the client's side. A message is a plain object with the fields of its class. */
export class MessageUtil {
  /** The bytes of a request body. Keys that the class lacks are left out; an id without a class has no body. */
  static encodeByPb<I extends number>(id: I, message: Body<RequestOf<I>>): Uint8Array {
    return encodeRequest(id, message)
  }

  /** The message in a received body; none for an id without a class. Throws on damaged bytes. */
  static decode<I extends number>(id: I, bytes: Uint8Array): ReplyOf<I> | undefined {
    return decodeReply(id, bytes)
  }
}
