import { type Body, encodeReply, type ReplyOf } from '../../protocol/codec'
import { buildReply } from '../../protocol/frames'
import type { ProtoId } from '../../protocol/ids'
import type { Player } from '../world/Player'

/** Sends one message to many players, and encodes it only once. */
export function broadcast<I extends ProtoId>(
  players: Iterable<Player>,
  id: I,
  body: Body<NonNullable<ReplyOf<I>>>,
): void {
  const frame = buildReply({ id, body: encodeReply(id, body as Body<ReplyOf<I>>) })
  for (const player of players) player.sendFrame(frame)
}
