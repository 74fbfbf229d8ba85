// A server to test against: it hears what the client sends and says what the test tells it to.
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

export class FakeWire implements Wire {
  readyState = 0
  binaryType = ''
  onopen: Wire['onopen'] = null
  onclose: Wire['onclose'] = null
  onerror: Wire['onerror'] = null
  onmessage: Wire['onmessage'] = null
  readonly sent: Request[] = []
  /** It looks open, and nothing comes over it any more. */
  isSilent = false

  constructor(readonly url: string) {}

  // ---- the client's side ----

  send(bytes: Uint8Array): void {
    const request = parseRequest(bytes)
    if (!request) throw new Error('the client sent no frame')
    this.sent.push(request)
    // the test may answer the ping's sender itself
    if (request.id === ProtoId.C_7 && !this.isSilent) this.say(ProtoId.S_7)
  }
  close(): void {
    this.readyState = 3
  }

  // ---- the server's side ----

  accept(): void {
    this.readyState = 1
    this.onopen?.({} as never)
  }
  /** Refuses an attempt, or cuts an open connection. */
  drop(): void {
    this.readyState = 3
    this.onclose?.({} as never)
  }
  bring(frame: Uint8Array): void {
    this.onmessage?.({ data: frame.slice().buffer })
  }
  say<I extends ProtoId>(id: I, body?: Body<ReplyOf<I>>, result = 0, serial = 0): void {
    this.bring(buildReply({ id, serial, result, body: body && encodeReply(id, body) }))
  }
  move(id: number, body: Uint8Array): void {
    this.bring(buildReply({ id, body, kind: MOVEMENT }))
  }
  /** The ids heard so far. */
  get ids(): number[] {
    return this.sent.map(({ id }) => id)
  }
}

/** Every connection that the client tried, in order. */
export const wires: FakeWire[] = []
export const lastWire = (): FakeWire => {
  const wire = wires.at(-1)
  if (!wire) throw new Error('nothing was dialled')
  return wire
}

/** Lets `seconds` pass, in frames. */
export function pass(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.1) TimeManager.instance.onFrame(Math.min(left, 0.1))
}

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
