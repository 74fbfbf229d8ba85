import { ProtoId } from '../../protocol/ids'
import type { ATT } from '../../src/config/ATT'
import type { Entity } from './Entity'
import type { Player } from './Player'

type Values = Partial<Record<ATT, string | number>>

/** Tells a player what has changed about its own character. */
export function tell(player: Player, values: Values): void {
  player.send(ProtoId.S_603, changes(player, values))
}

/** Tells everybody who sees a figure, and its player, what has changed about it. */
export function tellAll(entity: Entity, values: Values): void {
  entity.tell(ProtoId.S_603, changes(entity, values))
}

const changes = ({ id }: Entity, values: Values) => ({
  id,
  list: Object.entries(values).map(([att, value]) => ({ att: Number(att), text: String(value) })),
})
