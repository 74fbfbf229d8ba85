import { replies, requests } from '../../../protocol/maps'

export { ProtoId } from '../../../protocol/ids'

/** The types of message bodies, by message id. The client itself encodes and decodes by `MessageUtil`. */
export class MessageConst {
  /** Requests, by the number n of their id C_n. */
  static readonly reqMap = requests
  /** Server messages, by the number n of their id S_n. */
  static readonly respMap = replies
}
