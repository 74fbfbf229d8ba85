import type { Body, ReplyOf } from '../../protocol/codec'
import { buildReply, MOVEMENT } from '../../protocol/frames'
import type { ProtoId } from '../../protocol/ids'
import { broadcast } from '../base/broadcast'
import type { Player } from './Player'
import type { Region } from './Region'

/** The messages that show figures, each with one kind. */
type SightId = 15 | 16 | 17 | 18 | 19 | 20
type EntryOf<I extends SightId> = Body<ReplyOf<I>['chrList'][number]>
export type Sight = { [I in SightId]: { message: I; entry: EntryOf<I> } }[SightId]

/** Whatever stands on a map and can be seen. */
export abstract class Entity {
  readonly id: string
  x = 0
  y = 0
  /** 0 to 7, clockwise from up. */
  dir = 4
  region: Region | undefined
  /** The players who see it. */
  readonly watchers = new Set<Player>()

  constructor(id: string) {
    this.id = id
  }

  /** How it looks to a player who comes to see it. */
  abstract sight(viewer: Player): Sight

  /** Called when a player has just been shown it: what is to be known beyond its looks. */
  seen?(viewer: Player): void

  /** Called at each turn of its region while a figure sees it, or it goes on unseen. */
  turn?(now: number): void

  /** Entities out of everybody's sight sleep, except those on their way back to a figure. */
  get sleepsUnseen(): boolean {
    return true
  }

  /** The players who are told what happens to it. */
  get audience(): Iterable<Player> {
    return this.watchers
  }

  tell<I extends ProtoId>(id: I, body: Body<NonNullable<ReplyOf<I>>>): void {
    broadcast(this.audience, id, body)
  }

  /** Shows a movement to those who see it. */
  tellMove(id: ProtoId, record: Uint8Array): void {
    const frame = buildReply({ id, kind: MOVEMENT, body: record })
    for (const player of this.watchers) player.sendFrame(frame)
  }
}
