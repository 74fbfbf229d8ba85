// A fake server for tests: it records what the client sends, and sends what the test wants.
import { afterEach, beforeEach, vi } from 'vitest'
import { type Body, encodeReply, type ReplyOf } from '../../../protocol/codec'
import { buildReply, MOVEMENT, parseRequest, type Request } from '../../../protocol/frames'
import { ProtoId } from '../../../protocol/ids'
import { notes } from '../../engine/needs'
import { ConfigAPI } from '../ConfigAPI'
import { MyLog } from '../MyLog'
import { TimeManager } from '../TimeManager'
import { NetAPI } from './NetAPI'
import { NetSocket, type Wire } from './NetSocket'

/** The states of a WebSocket. */
export const CONNECTING = 0
export const OPEN = 1
export const CLOSED = 3

/** The fake server's end of a connection. */
export class FakeWire implements Wire {
  readyState = CONNECTING
  binaryType = ''
  onopen: Wire['onopen'] = null
  onclose: Wire['onclose'] = null
  onerror: Wire['onerror'] = null
  onmessage: Wire['onmessage'] = null
  readonly sent: Request[] = []
  /** Whether the connection looks open although nothing arrives over it any more. */
  isSilent = false

  constructor(readonly url: string) {}

  // ---- the client's side ----

  send(bytes: Uint8Array): void {
    const request = parseRequest(bytes)
    if (!request) throw new Error('the client sent no frame')
    this.sent.push(request)
    // pings are answered automatically
    if (request.id === ProtoId.C_7 && !this.isSilent) this.sendMessage(ProtoId.S_7)
  }
  close(): void {
    this.readyState = CLOSED
  }

  // ---- the server's side ----

  /** Opens the connection. */
  accept(): void {
    this.readyState = OPEN
    this.onopen?.({} as never)
  }
  /** Refuses an attempt to connect, or cuts an open connection. */
  drop(): void {
    this.readyState = CLOSED
    this.onclose?.({} as never)
  }
  /** Sends bytes as they are. */
  deliver(frame: Uint8Array): void {
    this.onmessage?.({ data: frame.slice().buffer })
  }
  /** Sends a message. With the `serial` of a request it is the answer to that. */
  sendMessage<I extends ProtoId>(id: I, body?: Body<ReplyOf<I>>, result = 0, serial = 0): void {
    this.deliver(buildReply({ id, serial, result, body: body && encodeReply(id, body) }))
  }
  /** Sends a movement message, whose body is a record of `protocol/moves.ts`. */
  move(id: number, body: Uint8Array): void {
    this.deliver(buildReply({ id, body, kind: MOVEMENT }))
  }
  /** The ids of the requests that have arrived. */
  get ids(): number[] {
    return this.sent.map(({ id }) => id)
  }
}

/** All connections that the client has opened, in order. */
export const wires: FakeWire[] = []
/** The client's latest connection. */
export const lastWire = (): FakeWire => {
  const wire = wires.at(-1)
  if (!wire) throw new Error('the client has opened no connection')
  return wire
}

/** Lets `seconds` pass, in frames of 0.1 seconds. */
export function pass(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.1) TimeManager.instance.onFrame(Math.min(left, 0.1))
}

/** Replaces the server by the fake one in all tests of the file. */
export function useFakeServer(): void {
  const { openWire } = NetSocket
  beforeEach(() => {
    wires.length = 0
    NetSocket.openWire = url => {
      wires.push(new FakeWire(url))
      return lastWire()
    }
    vi.spyOn(MyLog, 'log').mockReturnValue()
    vi.spyOn(notes, 'write').mockReturnValue()
  })
  afterEach(() => {
    NetAPI.destroyInstance()
    TimeManager.destroyInstance()
    NetSocket.openWire = openWire
    Object.assign(ConfigAPI, { isInBackground: false, isReConnect: false, isMobile: true })
    vi.restoreAllMocks()
  })
}
