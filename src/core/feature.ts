import type { Message, ReplyOf } from '../../protocol/codec'
import type { ProtoId } from '../../protocol/ids'
import type { Filling } from '../engine/needs'
import type { SelfData } from '../world/player/SelfData'
import type { Command } from './CmdUtils'
import type { EventHandler, Events } from './events'

type NumberIn<T> = T extends `${infer N extends number}` ? N : never
type MessageId = NumberIn<`${ProtoId}`>

/**
 * One feature: the default export of a `feature.ts`, which the build finds. It declares which messages and events the
 * feature handles, and what it adds. The feature's logic is in files next to it, which need no screen; its windows are
 * loaded when they open. Other rooms add fields by declaration merging, as `world` does with `attributes`.
 */
export interface Feature {
  /** Parts with a common form, such as a track of levels. Each is a feature itself. */
  parts?: readonly Feature[]

  /** The slots of lower rooms that this feature fills: `fill(slot, source)`. */
  fills?: readonly Filling[]

  /** Handlers for server messages, by id. They run when the request succeeded and the message isn't empty. */
  messages?: { [I in MessageId]?: (message: NonNullable<ReplyOf<I>>) => void }
  /** Handlers for messages that may be failures or empty. They run for every message of the id. */
  results?: { [I in MessageId]?: (result: number, message: ReplyOf<I> | undefined) => void }
  /**
   * Command links by their name, such as "open" in `["open", "MailPanel"]`. Tables, tasks and texts contain such links.
   */
  commands?: Record<string, (list: Command) => void>
  /**
   * Handlers on the event bus for as long as the game runs: for events, and for messages that several features handle.
   */
  events?: { [K in keyof Events | MessageId]?: EventHandler<K> }

  // ---- the player's way into the world; for each step, features run in the order of their rooms ----
  // The server sends the login data again after a restored connection, when a day begins, and when a system opens or
  // ends for the player. It is always complete.

  /** The fields that the feature adds to the player's record, with their first values. */
  keeps?(): Partial<SelfData>
  /** The player's possessions and skills have arrived. */
  prepared?(message: Message<'LoginPrepareResponse'>, self: SelfData): void
  /** The player's looks have arrived. */
  looks?(message: Message<'LoginCheckResponse'>, self: SelfData): void
  /** The player's identity and position have arrived. */
  record?(message: Message<'LoginInitResponse'>, self: SelfData): void
  /** All data of the player is known, but the main screen isn't open yet. Called once per login. */
  loggedIn?(): void
  /** The main screen is open: greetings and guides begin here. Called once per login. */
  entered?(): void
  /** The server has sent all login data, and the main screen is open: time to request further data. */
  ready?(): void
  /** The player can act, after the login or a restored connection: interrupted activities continue. */
  resumed?(): void
  /** Midnight by the server's clock, or the first moment after it. */
  newDay?(): void
  /** The player leaves the world. */
  ended?(): void
}

/** The names of the steps above at which something happens. `features.runStep` runs one of them. */
export type Moment =
  'prepared' | 'looks' | 'record' | 'loggedIn' | 'entered' | 'ready' | 'resumed' | 'newDay' | 'ended'

/** Declares a feature. `Feature` describes all that it may contain. */
export const feature = (parts: Feature): Feature => parts

/** A handler for `results` that runs whenever there is a message, whatever the result. */
export const withMessage =
  <M>(run: (message: M) => void) =>
  (_result: number, message: M | undefined): void => {
    if (message) run(message)
  }
