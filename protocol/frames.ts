// The frames of both directions, little-endian. One WebSocket message is one frame.
//
//   client -> server   length i16, kind i16, id i16, serial i16, body            8 bytes before the body
//   server -> client   length i32, kind u16, id u16, serial u16, result i32, body   14 bytes before the body
//
// The length in a request is the number of bytes after it. In a reply it only matters whether it is 0, which means no
// body.

/** The kind of frames whose body is a Protocol Buffers message. */
export const MESSAGE = 3
/** The kind of frames whose body is a movement record: a `Move` of the client, or one of `moves.ts` from the server. */
export const MOVEMENT = 5

/** The sizes of the headers in bytes. */
const requestHead = 8
const replyHead = 14

/** The longest body of a request that fits the 16-bit length field, and the longest frame. */
export const longestBody = 0x7fff - (requestHead - 2)
export const longestRequest = requestHead + longestBody

export interface Request {
  kind: number
  id: number
  /** The answer has the same serial. 0 means that the client doesn't wait for an answer. */
  serial: number
  body: Uint8Array
}

/** The result of a refusal whose text has values to fill in: the body is an `ErrorMsg` with the code and the values. */
export const REFUSED_WITH_DETAILS = -1

export interface Reply {
  kind: number
  id: number
  serial: number
  /** 0 for success, else why it failed: the code of an `ErrorCfg` row, or a number below 0 with a meaning of its own. */
  result: number
  body?: Uint8Array | undefined
}

/** The kind of movement in a movement record. */
export enum MoveMode {
  walk = 0,
  run = 1,
  stop = 2,
}

/**
 * A step (C_451) or a stop (C_453) of the player. Its record is the map's id, a 0 byte, `dir` (i8), `x` and `y` (i16),
 * `mode` (i8) and another 0 byte.
 */
export interface Move {
  id: number
  map: string
  dir: number
  x: number
  y: number
  mode: MoveMode
}

/** The bytes of a movement record after the map's id. */
const moveSize = 8

const view = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)

export function buildRequest(id: number, body?: Uint8Array | null, serial = 0): Uint8Array {
  const size = body?.length ?? 0
  if (size > longestBody) throw new RangeError(`request ${id}: ${size} bytes, ${longestBody} fit in a frame`)
  const frame = new Uint8Array(requestHead + size)
  const head = view(frame)
  // the length doesn't include its own two bytes
  head.setInt16(0, frame.length - 2, true)
  head.setInt16(2, MESSAGE, true)
  head.setInt16(4, id, true)
  head.setInt16(6, serial, true)
  if (body) frame.set(body, requestHead)
  return frame
}

export function buildMove({ id, map, dir, x, y, mode }: Move): Uint8Array {
  const mapEnd = requestHead + map.length
  const frame = new Uint8Array(mapEnd + moveSize)
  const data = view(frame)
  // the length doesn't include its own two bytes, nor the last byte, which is always 0
  data.setInt16(0, frame.length - 3, true)
  data.setInt16(2, MOVEMENT, true)
  data.setInt16(4, id, true)
  for (let i = 0; i < map.length; i++) frame[requestHead + i] = map.charCodeAt(i)
  data.setInt8(mapEnd + 1, dir)
  data.setInt16(mapEnd + 2, x, true)
  data.setInt16(mapEnd + 4, y, true)
  data.setInt8(mapEnd + 6, mode)
  return frame
}

/** Parses a frame from a client; `undefined` if it is damaged. */
export function parseRequest(bytes: Uint8Array): Request | undefined {
  if (bytes.length < requestHead) return undefined
  const head = view(bytes)
  const kind = head.getInt16(2, true)
  // see `buildRequest` and `buildMove` for the bytes that the length doesn't include
  const length = head.getInt16(0, true) + (kind === MOVEMENT ? 3 : 2)
  if (length !== bytes.length || (kind !== MESSAGE && kind !== MOVEMENT)) return undefined
  return {
    kind,
    id: head.getInt16(4, true),
    serial: head.getInt16(6, true),
    body: bytes.subarray(requestHead),
  }
}

/** Parses the movement record in a request; `undefined` if it is damaged. */
export function parseMove({ id, kind, body }: Request): Move | undefined {
  const mapEnd = body.indexOf(0)
  if (kind !== MOVEMENT || mapEnd < 0 || body.length !== mapEnd + moveSize) return undefined
  const data = view(body)
  return {
    id,
    map: String.fromCharCode(...body.subarray(0, mapEnd)),
    dir: data.getInt8(mapEnd + 1),
    x: data.getInt16(mapEnd + 2, true),
    y: data.getInt16(mapEnd + 4, true),
    mode: data.getInt8(mapEnd + 6),
  }
}

/**
 * Builds a frame for a client. An empty body isn't the same as none: a message with only default values has no bytes.
 */
export function buildReply(reply: Partial<Reply> & { id: number }): Uint8Array {
  const { id, body, kind = MESSAGE, serial = 0, result = 0 } = reply
  const frame = new Uint8Array(replyHead + (body?.length ?? 0))
  const head = view(frame)
  head.setInt32(0, body ? frame.length - 4 : 0, true)
  head.setUint16(4, kind, true)
  head.setUint16(6, id, true)
  head.setUint16(8, serial, true)
  head.setInt32(10, result, true)
  if (body) frame.set(body, replyHead)
  return frame
}

/** Parses a frame from the server; `undefined` if it is too short. */
export function parseReply(bytes: Uint8Array): Reply | undefined {
  if (bytes.length < replyHead) return undefined
  const head = view(bytes)
  return {
    kind: head.getUint16(4, true),
    id: head.getUint16(6, true),
    serial: head.getUint16(8, true),
    result: head.getInt32(10, true),
    body: head.getInt32(0, true) > 0 ? bytes.subarray(replyHead) : undefined,
  }
}
