// The server messages that the client takes itself instead of announcing them on the bus. Whoever handles an id
// here is the only one to hear it; others learn of it through an application event.
import type { ReplyOf } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'

/** The result code, and the message unless the frame carried none. */
export type Handler<I extends ProtoId = ProtoId> = (result: number, message: ReplyOf<I> | undefined) => void

const table = new Map<number, Handler>()

/** Runs on every frame of the id. */
export function handle<I extends ProtoId>(id: I, handler: Handler<I>): void {
  if (table.has(id)) throw new Error(`S_${id} has a handler already`)
  if (!(`S_${id}` in ProtoId)) throw new Error(`the server sends no S_${id}`)
  table.set(id, handler as Handler)
}

/** Runs when the request succeeded and brought a message. */
export function onDone<I extends ProtoId>(id: I, run: (message: NonNullable<ReplyOf<I>>) => void): void {
  handle(id, (result, message) => {
    if (result === 0 && message) run(message)
  })
}

/** Runs when there is a message, whatever the result. */
export function onMessage<I extends ProtoId>(id: I, run: (message: NonNullable<ReplyOf<I>>) => void): void {
  handle(id, (_result, message) => {
    if (message) run(message)
  })
}

/** Runs on success, with or without a message. */
export function onSuccess<I extends ProtoId>(id: I, run: (message: ReplyOf<I> | undefined) => void): void {
  handle(id, (result, message) => {
    if (result === 0) run(message)
  })
}

/** A copy, so that a closed connection can let go of its own. */
export const allHandlers = (): Map<number, Handler> => new Map(table)
