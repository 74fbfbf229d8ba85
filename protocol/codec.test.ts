import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import protobuf from 'protobufjs'
import { describe, expect, test } from 'vitest'
import {
  decodeAs,
  decodeReply,
  decodeRequest,
  encodeAs,
  encodeReply,
  encodeRequest,
  type MessageName,
} from './codec'
import { generate, messagesIn } from './generate'
import { ProtoId } from './ids'
import { replies, replyOf, requestOf, requests } from './maps'

const proto = readFileSync(join(import.meta.dirname, 'game.proto'), 'utf8')

test('what is generated belongs to game.proto', () => {
  for (const [name, text] of Object.entries(generate(proto)))
    expect(readFileSync(join(import.meta.dirname, 'gen', name), 'utf8') === text, `${name} is old`).toBe(true)
})

test('every id and message of the contract is there', () => {
  const members = Object.keys(ProtoId).filter(name => /^[CS]_/.test(name))
  expect(members.filter(name => name[0] === 'C')).toHaveLength(492)
  expect(members.filter(name => name[0] === 'S')).toHaveLength(576)
  expect(members.filter(name => ProtoId[name as 'C_1'] !== Number(name.slice(2)))).toEqual([])
  expect([requests.size, replies.size, proto.match(/^message /gm)?.length]).toEqual([340, 479, 321])
  for (const [side, ids] of Object.entries({ C: requests, S: replies }))
    for (const id of ids.keys()) expect(ProtoId).toHaveProperty(`${side}_${id}`, id)
})

describe('bodies', () => {
  test('a read message has all its fields', () => {
    expect(decodeAs('ErrorMsg', new Uint8Array())).toEqual({ errorNum: 0, param: [] })
    expect(decodeAs('IntStrMsg', encodeAs('IntStrMsg', {}))).toEqual({ intValue: 0, strValue: '' })
  })

  test('integers are plain numbers, below zero and far above 32 bits too', () => {
    for (const intValue of [0, -1, 127, 128, 2 ** 31, -(2 ** 40), 2 ** 53 - 1])
      expect(decodeAs('IntIdMsg', encodeAs('IntIdMsg', { intValue }))).toEqual({ intValue })
  })

  test('values take the form of their field, unknown keys are left out', () => {
    const loose = { intValue: '12', strValue: 7, other: 1 } as never
    expect(decodeAs('IntStrMsg', encodeAs('IntStrMsg', loose))).toEqual({ intValue: 12, strValue: '7' })
  })

  test('lists keep their zeros', () => {
    const list = [{ intValue: 3 }, {}, { intValue: 0 }]
    expect(decodeAs('RepeatedIntIdMsg', encodeAs('RepeatedIntIdMsg', { list })).list).toEqual([
      { intValue: 3 },
      { intValue: 0 },
      { intValue: 0 },
    ])
    const param = ['', '行会', '']
    expect(decodeAs('ErrorMsg', encodeAs('ErrorMsg', { param })).param).toEqual(param)
  })

  test('ids without a message have no body', () => {
    expect(encodeRequest(ProtoId.C_5, undefined)).toHaveLength(0)
    expect(decodeReply(ProtoId.S_633, Uint8Array.of(8, 1))).toBeUndefined()
    expect([requestOf(5), replyOf(633)]).toEqual([undefined, undefined])
  })

  test('the id decides the message', () => {
    const login = { accountId: 'a', svrIndex: 3 }
    expect(decodeRequest(ProtoId.C_1, encodeRequest(ProtoId.C_1, login))).toMatchObject(login)
    const time = { strValue: '1700000000000' }
    expect(decodeReply(ProtoId.S_26, encodeReply(ProtoId.S_26, time))).toEqual(time)
  })

  test('damage throws, and never hangs', () => {
    const good = encodeAs('ErrorMsg', { errorNum: 300, param: ['one', 'two'] })
    for (const damaged of [good.subarray(0, good.length - 1), Uint8Array.of(18, 200, 1, 1), Uint8Array.of(7)])
      expect(() => decodeAs('ErrorMsg', damaged)).toThrow()
  })
})

/** A message with every field set, two of each list. */
function full(type: protobuf.Type, depth = 0): Record<string, unknown> {
  const one = (field: protobuf.Field, n: number): unknown => {
    if (field.resolvedType) return depth > 4 ? {} : full(field.resolvedType as protobuf.Type, depth + 1)
    if (field.type === 'string') return `文${field.id}${n}`
    if (field.type === 'bool') return true
    if (field.type === 'double') return n + 0.5
    return field.id * 1000 + n
  }
  return Object.fromEntries(
    type.fieldsArray.map(field => [
      field.name,
      field.repeated ? [one(field, 1), one(field, 2)] : one(field, 1),
    ]),
  )
}

test('every message is written as any Protocol Buffers reader expects it', () => {
  const { root } = protobuf.parse(proto, { keepCase: true })
  root.resolveAll()
  for (const type of messagesIn(root)) {
    const name = type.name as MessageName
    const body = full(type)
    expect(type.toObject(type.decode(encodeAs(name, body as never)), { longs: Number }), name).toEqual(body)
    expect(decodeAs(name, type.encode(type.fromObject(body)).finish()), name).toEqual(body)
  }
})
