import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import { type Body, encodeReply, type ReplyOf } from '../protocol/codec'
import { buildReply } from '../protocol/frames'
import { ProtoId } from '../protocol/ids'
import type { DisconnectCase } from '../src/config/enums'
import type { Game } from './Game'
import type { Refusal } from './Refusal'
import type { Account } from './Store'
import type { Player } from './world/Player'

/** Where a connection came in. */
export interface Origin {
  /** The name by which the client calls this machine. */
  host: string
  /** Whether the client runs on this machine. */
  near: boolean
  /** Whether it is a link to the cross-server server. */
  cross: boolean
}

/** One connection of a client. */
export class Link implements Origin {
  readonly id = randomUUID().slice(0, 8)
  readonly host: string
  readonly near: boolean
  readonly cross: boolean
  readonly game: Game
  readonly #socket: WebSocket
  /** Set by a login check that went well. */
  account: Account | undefined
  player: Player | undefined
  /** Milliseconds by which its requests are held back; for trying out a slow network. */
  delay = 0

  constructor(game: Game, socket: WebSocket, origin: Origin) {
    this.game = game
    this.#socket = socket
    this.host = origin.host
    this.near = origin.near
    this.cross = origin.cross
  }

  get isOpen(): boolean {
    return this.#socket.readyState === this.#socket.OPEN
  }

  /** A message of its own accord, or the answer to the request with this serial. */
  send<I extends ProtoId>(id: I, body?: Body<NonNullable<ReplyOf<I>>>, serial = 0): void {
    this.sendFrame(buildReply({ id, serial, body: body && encodeReply(id, body as Body<ReplyOf<I>>) }))
  }

  /** Without texts to fill in, the code says it all. */
  refuse(id: ProtoId, { code, params }: Pick<Refusal, 'code' | 'params'>, serial = 0): void {
    const body = params.length ? encodeReply(ProtoId.S_9, { errorNum: code, param: params }) : undefined
    this.sendFrame(buildReply({ id, serial, result: body ? -1 : code, body }))
  }

  sendFrame(frame: Uint8Array): void {
    if (this.isOpen) this.#socket.send(frame)
  }

  /** Ends the connection; the client tells the player why. */
  end(why: DisconnectCase): void {
    this.send(ProtoId.S_8, { intValue: why })
    this.#socket.close()
  }

  /** Ends it without a word, as a broken line does. */
  cut(): void {
    this.#socket.terminate()
  }
}
