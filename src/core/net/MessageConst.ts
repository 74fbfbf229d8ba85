import { replies, requests } from '../../../protocol/maps'

export { ProtoId } from '../../../protocol/ids'

/** Which message is the body of which id. */
export class MessageConst {
  /** Requests, by the number of C_n. */
  static readonly reqMap = requests
  /** Server messages, by the number of S_n. */
  static readonly respMap = replies
}
