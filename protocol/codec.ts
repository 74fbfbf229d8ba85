// Encodes and decodes message bodies (Protocol Buffers) by the generated field tables.
// Missing fields of a decoded message get default values: 0, '', false, [], and null for a nested message.
import protobuf from 'protobufjs/minimal.js'
import type { Messages, Replies, Requests } from './gen/messages'
import { fields as tables } from './gen/tables'
import { type MessageName, replyOf, requestOf } from './maps'

export type * from './gen/messages'
export type { MessageName } from './maps'

/** The type for sending a message: all fields are optional, also in nested messages. */
export type Body<T> = T extends Uint8Array
  ? T
  : T extends readonly (infer U)[]
    ? readonly Body<U>[]
    : T extends object
      ? { readonly [K in keyof T]?: Body<T[K]> | undefined }
      : T

/** The type of the message for an id; `undefined` if the id has none. */
export type RequestOf<I extends number> = I extends keyof Requests ? Requests[I] : undefined
export type ReplyOf<I extends number> = I extends keyof Replies ? Replies[I] : undefined
export type Message<N extends MessageName> = Messages[N]

// 64-bit integers as plain numbers, exact up to 2^53.
;(protobuf.util as { Long: unknown }).Long = undefined
protobuf.configure()

type Scalar = 'int64' | 'double' | 'bool' | 'string' | 'bytes'
type Values = Record<string, unknown>

interface Field {
  id: number
  name: string
  list: boolean
  /** The type of a plain value; missing for a nested message, whose type is then `message`. */
  scalar: Scalar | undefined
  message: MessageName
  /** The wire type of Protocol Buffers. */
  wire: number
}

/** The wire type of values that begin with their length: texts, bytes, messages, and lists of numbers. */
const DELIMITED = 2
const wires: Record<Scalar, number> = { int64: 0, bool: 0, double: 1, string: DELIMITED, bytes: DELIMITED }
const nothing = new Uint8Array()
const fieldTables = new Map<string, Map<number, Field>>()

/** The fields of a message by their numbers. The generated table contains "number name type" of each. */
function fieldsOf(type: MessageName): Map<number, Field> {
  const known = fieldTables.get(type)
  if (known) return known
  const table = new Map<number, Field>()
  fieldTables.set(type, table)
  for (const text of tables[type] ? tables[type].split(',') : []) {
    const [id = '', name = '', spec = ''] = text.split(' ')
    // "*" marks a list
    const kind = spec.replace('*', '')
    const scalar = kind in wires ? (kind as Scalar) : undefined
    const wire = scalar ? wires[scalar] : DELIMITED
    table.set(Number(id), {
      id: Number(id),
      name,
      list: spec !== kind,
      scalar,
      message: kind as MessageName,
      wire,
    })
  }
  return table
}

/** The value of a field that isn't in the bytes. */
function defaultOf(field: Field): unknown {
  if (field.list) return []
  switch (field.scalar) {
    case 'int64':
    case 'double':
      return 0
    case 'string':
      return ''
    case 'bool':
      return false
    case 'bytes':
      return nothing
    default:
      return null
  }
}

/** Converts a value to the type of its field, since callers may pass numbers as texts and texts as numbers. */
function converted(scalar: Scalar, value: unknown): unknown {
  switch (scalar) {
    case 'int64':
      return Math.trunc(Number(value)) || 0
    case 'double':
      return Number(value) || 0
    case 'string':
      return String(value)
    case 'bool':
      return Boolean(value)
    case 'bytes':
      return value instanceof Uint8Array ? value : nothing
  }
}

function writeValue(to: protobuf.Writer, field: Field, value: unknown): void {
  if (field.scalar) to[field.scalar](value as never)
  else write(to.fork(), field.message, value as Values).ldelim()
}

/** Writes the fields of a message. Each begins with a tag: its number, and its wire type in the last three bits. */
function write(to: protobuf.Writer, type: MessageName, values: Values): protobuf.Writer {
  for (const field of fieldsOf(type).values()) {
    const { id, scalar, wire } = field
    const value = values[field.name]
    if (value === undefined || value === null) continue
    if (!field.list) {
      const single = scalar ? converted(scalar, value) : value
      // default values aren't sent: the reader fills them in by itself
      if (single && single !== nothing) writeValue(to.uint32((id << 3) | wire), field, single)
      continue
    }
    const entries = Array.from(value as Iterable<unknown>, entry =>
      scalar ? converted(scalar, entry) : (entry ?? {}),
    )
    if (wire === DELIMITED) for (const entry of entries) writeValue(to.uint32((id << 3) | wire), field, entry)
    else if (entries.length) {
      // numbers are packed: they follow each other as one part with a common length
      to.uint32((id << 3) | DELIMITED).fork()
      for (const entry of entries) writeValue(to, field, entry)
      to.ldelim()
    }
  }
  return to
}

/** The end of a part that begins with its length. Throws if the part is longer than what contains it. */
function partEnd(from: protobuf.Reader, end: number): number {
  const stop = from.uint32() + from.pos
  if (stop > end) throw new RangeError('a part is longer than its message')
  return stop
}

function readValue(from: protobuf.Reader, field: Field, end: number): unknown {
  return field.scalar ? from[field.scalar]() : read(from, field.message, partEnd(from, end))
}

function read(from: protobuf.Reader, type: MessageName, end: number): Values {
  const fields = fieldsOf(type)
  const values: Values = {}
  for (const field of fields.values()) values[field.name] = defaultOf(field)
  while (from.pos < end) {
    const tag = from.uint32()
    const wire = tag & 7
    const field = fields.get(tag >>> 3)
    if (field && wire === field.wire) {
      const value = readValue(from, field, end)
      if (field.list) (values[field.name] as unknown[]).push(value)
      else values[field.name] = value
    } else if (field?.list && wire === DELIMITED) {
      // a list of packed numbers
      const stop = partEnd(from, end)
      while (from.pos < stop) (values[field.name] as unknown[]).push(readValue(from, field, stop))
    } else from.skipType(wire)
  }
  return values
}

export function encodeAs<N extends MessageName>(type: N, body: Body<Message<N>>): Uint8Array {
  return write(protobuf.Writer.create(), type, body as Values).finish()
}

/** Decodes a message. Throws if the bytes are damaged. */
export function decodeAs<N extends MessageName>(type: N, bytes: Uint8Array): Message<N> {
  return read(protobuf.Reader.create(bytes), type, bytes.length) as Message<N>
}

/** Encodes the body of a request or a reply. Ids without a message have an empty body. */
export function encodeRequest<I extends number>(id: I, body: Body<RequestOf<I>>): Uint8Array {
  const type = requestOf(id)
  return type ? encodeAs(type, body as never) : nothing
}
export function encodeReply<I extends number>(id: I, body: Body<ReplyOf<I>>): Uint8Array {
  const type = replyOf(id)
  if (type && unsent.report) reportUnsent(type, body as Values)
  return type ? encodeAs(type, body as never) : nothing
}

/**
 * Receives each value of a reply for which its message has no field, so that no client gets it. TypeScript notices this
 * only where an object is written in place, so tests of the server watch the others.
 */
export const unsent: { report?: (message: MessageName, name: string) => void } = {}

function reportUnsent(type: MessageName, values: Values): void {
  const fields = new Map([...fieldsOf(type).values()].map(field => [field.name, field]))
  for (const [name, value] of Object.entries(values)) {
    const field = fields.get(name)
    if (value === undefined || value === null) continue
    if (!field) unsent.report?.(type, name)
    else if (!field.scalar)
      for (const part of [value].flat()) reportUnsent(field.message, (part ?? {}) as Values)
  }
}

/** Decodes the body of a request or a reply; `undefined` for ids without a message. Throws if the bytes are damaged. */
export function decodeRequest<I extends number>(id: I, bytes: Uint8Array): RequestOf<I> | undefined {
  const type = requestOf(id)
  return type && (decodeAs(type, bytes) as RequestOf<I>)
}
export function decodeReply<I extends number>(id: I, bytes: Uint8Array): ReplyOf<I> | undefined {
  const type = replyOf(id)
  return type && (decodeAs(type, bytes) as ReplyOf<I>)
}
