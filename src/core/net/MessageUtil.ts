import { type Body, decodeReply, encodeRequest, type ReplyOf, type RequestOf } from '../../../protocol/codec'

/** Encodes and decodes messages on the client. A message is a plain object with the fields of its class. */
export class MessageUtil {
  /**
   * The bytes of a request's body. Fields that its class doesn't have are left out; ids without a class have no body.
   */
  static encodeByPb<I extends number>(id: I, message: Body<RequestOf<I>>): Uint8Array {
    return encodeRequest(id, message)
  }

  /** The message in a received body; undefined for ids without a class. Throws if the bytes are damaged. */
  static decode<I extends number>(id: I, bytes: Uint8Array): ReplyOf<I> | undefined {
    return decodeReply(id, bytes)
  }
}
