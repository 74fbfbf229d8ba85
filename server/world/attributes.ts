import { ProtoId } from '../../protocol/ids'
import type { ATT } from '../../src/config/ATT'
import type { Entity } from './Entity'
import type { Player } from './Player'

type Values = Partial<Record<ATT, string | number>>

/** Sends a player changed attributes of his own character. */
export function tell(player: Player, values: Values): void {
  player.send(ProtoId.S_603, changes(player, values))
}

/** Sends changed attributes of a figure to all players who see it, and to its own player. */
export function tellAll(entity: Entity, values: Values): void {
  entity.tell(ProtoId.S_603, changes(entity, values))
}

const changes = ({ id }: Entity, values: Values) => ({
  id,
  list: Object.entries(values).map(([att, value]) => ({ att: Number(att), text: String(value) })),
})
