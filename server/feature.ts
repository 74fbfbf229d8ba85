import type { Body, Message, ReplyOf, RequestOf } from '../protocol/codec'
import type { ProtoId } from '../protocol/ids'
import type { BlowEffects, SkillRow } from '../src/combat/tables'
import type { ATT } from '../src/config/ATT'
import type { Bounds } from './base/bounds'
import type { Place, Role } from './base/Role'
import type { Game } from './Game'
import type { Link } from './Link'
import type { Fighter } from './world/Fighter'
import type { Magic } from './world/force'
import type { Player } from './world/Player'
import type { Region } from './world/Region'

type NumberIn<T> = T extends `${infer N extends number}` ? N : never
/** The number of a message. */
export type MessageId = NumberIn<`${ProtoId}`>

// biome-ignore lint/suspicious/noConfusingVoidType: a handler without an answer simply ends
type Answer<I extends number> = Body<NonNullable<ReplyOf<I>>> | null | void

/** The handlers of requests, by id. `Feature.requests` says what they return. */
export type Handlers<Who> = {
  [I in MessageId]?: (who: Who, body: NonNullable<RequestOf<I>>) => Answer<I>
}

/**
 * One feature of the game. A file whose default export is `feature({ ... })` adds request handlers, hooks and fields to
 * the server. It is in the same room as the feature's code on the client, and is found automatically at start.
 */
export interface Feature {
  /** Features included in this one, such as those that `ladder()` makes. */
  parts?: readonly Feature[]
  /**
   * Numbers that clients know as attributes of a character. They are sent at a login, and by `changeAndTell` when they
   * change; public ones also go to everybody who sees the player. Conditions of systems and maps read them, too.
   */
  attributes?: { [A in ATT]?: (role: Role) => number }

  /**
   * The handlers of requests from players in the world, by id. A handler returns the body of the answer, or `null` for an
   * answer without a body. If it returns nothing, the client only gets an answer if it waits for one. A thrown `Refusal`
   * refuses the request.
   */
  requests?: Handlers<Player>
  /**
   * The handlers of requests from connections, whether or not they have a player in the world. They return the same as
   * those of `requests`.
   */
  linkRequests?: Handlers<Link>
  /** Size limits for requests that are larger than usual. Others are refused before the handler runs. */
  bounds?: { [I in MessageId]?: Bounds }

  // ---- the state that clients get at a login, and again when it changes as a whole (`playerState.ts`) ----

  /** Returns the feature's fields of the first message, which arrives while the client still loads. */
  prepare?(player: Player): Body<Message<'LoginPrepareResponse'>>
  /** Returns the feature's fields of the second message. */
  looks?(player: Player): Body<Message<'LoginCheckResponse'>>
  /** Returns the feature's fields of the third message, with which the player enters the world. */
  record?(player: Player): Body<Message<'LoginInitResponse'>>
  /** Runs when the player has arrived on a map: after a login, a journey or a reconnection. */
  arrived?(player: Player): void
  /**
   * Sends the rest of the feature's state, after the three messages. Runs when the client's main screen is ready, and
   * again after a reconnection, at midnight, and when something opens or closes for the player: so send what is true now.
   * For what must happen only once, use `entered`.
   */
  ready?(player: Player): void

  /** Returns the feature's fields that others see of a player, also in lists while he is offline. */
  known?(player: Player): Body<Message<'EyePlayer'>>
  /** Returns the feature's fields that only players nearby see. */
  appearance?(player: Player): Body<Message<'EyePlayer'>>

  /**
   * Lets the feature that owns a map decide who arrives there, and where. Runs before every arrival, however the player
   * travels (`world/door.ts`). Throw a `Refusal` to keep him out, or return another position. `undefined` changes nothing.
   */
  admits?(player: Player, to: Place): Place | undefined

  // ---- events ----

  /** Runs once when the player has entered the world, just before `ready`. A mere reconnection doesn't count. */
  entered?(player: Player): void
  /** Runs when the player leaves the world. */
  left?(player: Player): void
  /** Runs when the player has gathered, put on or picked up an item. `id` is its row. */
  did?(player: Player, deed: 'gathered' | 'wore' | 'found', id: string): void
  /** Runs when the gear in a container has changed. */
  dressed?(player: Player, container: number): void
  /** Runs after a request of the player was answered: not if it was refused, nor if its handler returned nothing. */
  asked?(player: Player, id: MessageId): void
  /**
   * Runs when the player has done something that is counted: `what` names the deed, such as 'kills', and `by` is how many
   * there were. If rewards of activities depend on it, call `countDeed`, which counts it for them and runs this hook; else
   * `announce` the hook directly.
   */
  counted?(player: Player, what: string, by: number): void
  /** Runs when the player has completed a task that ends without being handed in. `task` is its row. */
  finishedTask?(player: Player, task: string): void
  /** Runs for both players when they have become friends. */
  befriended?(player: Player, friend: Player): void
  /** Runs when the player has joined a guild, or got another position there. */
  gotGuildRank?(player: Player): void
  /** Runs when the player has written in a chat channel (a `CHANNEL_TAG`), or privately to another player. */
  said?(player: Player, channel: number, text: string, to: Player | undefined, time: number): void
  /** Runs when the player has recharged, or has paid with vouchers. */
  recharged?(player: Player): void
  /** Runs when the player has got a new look for his wardrobe. */
  gotLook?(player: Player): void
  /** Runs when the player has reached a new level. */
  grew?(player: Player): void
  /**
   * Runs for a character that starts at a high level: gives it what an average player of that level has in this
   * feature.
   */
  matures?(player: Player): void
  /** Runs ten times a second for each player. */
  everyTurn?(player: Player, now: number): void
  /** Runs once a second, even if nobody plays. */
  everySecond?(game: Game): void
  /**
   * Runs at midnight, or at the first login after it. It only changes saved data: the client gets the new state when
   * all features are done.
   */
  newDay?(player: Player): void

  /** Runs when a map, or a copy of one, has been created: put its monsters there. */
  mapOpened?(region: Region): void
  /** Runs when another player, or a creature of his, has hurt this one. */
  harmed?(player: Player, by: Player): void
  /**
   * Runs when a player or a monster has died in the world. If a summoned creature killed it, the killer is its master.
   * Monsters that a character kills while its player is offline are only reported to `huntedOffline`.
   */
  killed?(victim: Fighter, killer: Fighter): void
  /** Runs when a boss marks the ground under the player for its next attack. */
  marked?(player: Player): void
  /** Runs when the player has used a skill. */
  usedSkill?(player: Player, skill: SkillRow, target: Fighter | undefined): void
  /** The attributes that the feature adds to the player's strength: [id, value], with the ids that gear uses. */
  magics?(player: Player): Iterable<Magic>
  /** Special effects that the feature adds to the player's attacks. */
  blowEffects?(player: Player): BlowEffects
}

/** The hooks that `Game.announce` can call. The files that call `dealt` and `huntedOffline` declare them. */
export type Happening =
  | 'arrived'
  | 'ready'
  | 'entered'
  | 'left'
  | 'did'
  | 'dealt'
  | 'huntedOffline'
  | 'dressed'
  | 'asked'
  | 'counted'
  | 'finishedTask'
  | 'befriended'
  | 'gotGuildRank'
  | 'said'
  | 'recharged'
  | 'gotLook'
  | 'grew'
  | 'matures'
  | 'everyTurn'
  | 'everySecond'
  | 'newDay'
  | 'mapOpened'
  | 'harmed'
  | 'killed'
  | 'marked'
  | 'usedSkill'

/** Declares a feature, see `Feature`. */
export const feature = (parts: Feature): Feature => parts
