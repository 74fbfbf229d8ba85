import { encodeReply } from '../../protocol/codec'
import { buildReply } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import type { ATT } from '../../src/config/ATT'
import type { Entity } from './Entity'
import { Player } from './Player'

export type Values = Partial<Record<ATT, string | number>>

/** Tells a player what has changed about its own character. */
export function tell(player: Player, values: Values): void {
  player.sendFrame(frameOf(player, values))
}

/** Tells everybody who sees a figure, and its player, what has changed about it. */
export function tellAll(entity: Entity, values: Values): void {
  const frame = frameOf(entity, values)
  for (const player of entity.watchers) player.sendFrame(frame)
  if (entity instanceof Player) entity.sendFrame(frame)
}

function frameOf({ id }: Entity, values: Values): Uint8Array {
  const list = Object.entries(values).map(([att, value]) => ({
    intValue: Number(att),
    strValue: String(value),
  }))
  return buildReply({ id: ProtoId.S_603, body: encodeReply(ProtoId.S_603, { id, list }) })
}
