import type { Body, ReplyOf } from '../../protocol/codec'
import { buildReply, MOVEMENT } from '../../protocol/frames'
import type { ProtoId } from '../../protocol/ids'
import { broadcast } from '../base/broadcast'
import { DOWN } from './cells'
import type { Player } from './Player'
import type { Region } from './Region'

/** The ids of the messages that show figures, by the kind of figure. What can be collected counts as a monster. */
export const SightMessage = { player: 15, monster: 16, drop: 17, partner: 18, trap: 19, pet: 20 } as const
type SightId = (typeof SightMessage)[keyof typeof SightMessage]
type EntryOf<I extends SightId> = Body<ReplyOf<I>['chrList'][number]>
/** How a figure is shown: its entry in a message of its kind, and the id of that message. */
export type Sight = { [I in SightId]: { message: I; entry: EntryOf<I> } }[SightId]

/** Everything on a map that players can see: players, monsters, items on the ground, traps. */
export abstract class Entity {
  readonly id: string
  x = 0
  y = 0
  /** The direction it faces: 0 to 7, clockwise from up. */
  dir = DOWN
  /** The copy of a map on which the entity is. */
  region: Region | undefined
  /** The players who see the entity. */
  readonly watchers = new Set<Player>()

  constructor(id: string) {
    this.id = id
  }

  /** The message entry that shows the entity to a player. */
  abstract sight(viewer: Player): Sight

  /** Called after the entity was shown to a player: sends him whatever else he has to know about it. */
  seen?(viewer: Player): void

  /**
   * Called at every turn of the region while a player sees the entity. While nobody sees it, it is only called during a
   * contest, or if the entity doesn't sleep unseen.
   */
  turn?(now: number): void

  /** Whether the entity does nothing while no player sees it. Companions don't sleep: they return to their owner. */
  get sleepsUnseen(): boolean {
    return true
  }

  /** The players who receive messages about the entity. */
  get audience(): Iterable<Player> {
    return this.watchers
  }

  tell<I extends ProtoId>(id: I, body: Body<NonNullable<ReplyOf<I>>>): void {
    broadcast(this.audience, id, body)
  }

  /** Sends a movement to the players who see the entity. */
  tellMove(id: ProtoId, record: Uint8Array): void {
    const frame = buildReply({ id, kind: MOVEMENT, body: record })
    for (const player of this.watchers) player.sendFrame(frame)
  }
}
