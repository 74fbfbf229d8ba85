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
import { generate, messagesIn, readProtos } from './generate'
import { ProtoId } from './ids'
import { replyOf, requestOf } from './maps'

test('the comments in .proto files assign each id to one message, and mistakes are reported', () => {
  const syntax = 'syntax = "proto3";\n'
  const mail = 'message Mail { string text = 1; }'
  const contract = (a: string, b: string) => generate({ 'a.proto': syntax + a, 'b.proto': syntax + b })
  const generated = contract(
    `// ---- Mail\n// C_1, S_1 Mail: asks for a letter, as C_2 does\n${mail}`,
    '// C_2 Mail',
  )
  expect(generated['ids.ts']).toContain(
    '/** Mail. C_1, S_1 Mail: asks for a letter, as C_2 does */\n  S_1 = 1,',
  )
  expect(generated['messages.ts']).toContain('Requests {\n  2: Mail\n}')
  const wrong = (more: string) => () => contract(`// C_1\n${mail}`, more)
  expect(wrong('// C_1 Mail')).toThrow('C_1 stands in a.proto and in b.proto')
  expect(wrong(mail)).toThrow('message Mail stands in a.proto and in b.proto')
  expect(wrong('// C_2 Male')).toThrow('b.proto: C_2 has no message "Male"')
  expect(wrong('message Box { Male mail = 1; }')).toThrow('Box.mail: no type "Male"')
})

test('comments above messages explain their fields in the editor, or else those of the next messages', () => {
  const texts = generate({
    'a.proto': `syntax = "proto3";

// A letter. id, sender: of the player who wrote it; time: when it arrived; count: how many are left
message Letter { string id = 1; string sender = 2; int64 time = 3; string text = 4; }
message Answer { int64 time = 1; int64 count = 2; }
`,
  })['messages.ts']
  expect(texts).toContain(`/** A letter */
export interface Letter {
  /** of the player who wrote it */
  id: string
  /** of the player who wrote it */
  sender: string
  /** when it arrived */
  time: number
  text: string
}`)
  expect(texts).toContain(`export interface Answer {
  time: number
  /** how many are left */
  count: number
}`)
})

describe('message bodies', () => {
  test('missing fields get their default values', () => {
    expect(decodeAs('ErrorMsg', new Uint8Array())).toEqual({ errorNum: 0, param: [] })
    expect(decodeAs('IntStrMsg', encodeAs('IntStrMsg', {}))).toEqual({ intValue: 0, strValue: '' })
  })

  test('integers can be negative, and larger than 32 bits', () => {
    for (const intValue of [0, -1, 127, 128, 2 ** 31, -(2 ** 40), 2 ** 53 - 1])
      expect(decodeAs('IntIdMsg', encodeAs('IntIdMsg', { intValue }))).toEqual({ intValue })
  })

  test('values are converted to the type of their field, and unknown keys are ignored', () => {
    const loose = { intValue: '12', strValue: 7, other: 1 } as never
    expect(decodeAs('IntStrMsg', encodeAs('IntStrMsg', loose))).toEqual({ intValue: 12, strValue: '7' })
  })

  test('lists keep zeros and empty texts', () => {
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

  test('the id determines the type of the message', () => {
    const login = { accountId: 'a', svrIndex: 3 }
    expect(decodeRequest(ProtoId.C_1, encodeRequest(ProtoId.C_1, login))).toMatchObject(login)
    const time = { time: '1700000000000' }
    expect(decodeReply(ProtoId.S_26, encodeReply(ProtoId.S_26, time))).toEqual(time)
  })

  test('damaged bytes throw an error', () => {
    const good = encodeAs('ErrorMsg', { errorNum: 300, param: ['one', 'two'] })
    for (const damaged of [good.subarray(0, good.length - 1), Uint8Array.of(18, 200, 1, 1), Uint8Array.of(7)])
      expect(() => decodeAs('ErrorMsg', damaged)).toThrow()
  })
})

/** A message in which every field has a value, and every list two entries. */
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

test('every message is compatible with the official Protocol Buffers library', () => {
  const root = new protobuf.Root()
  for (const text of Object.values(readProtos())) protobuf.parse(text, root, { keepCase: true })
  root.resolveAll()
  for (const type of messagesIn(root)) {
    const name = type.name as MessageName
    const body = full(type)
    expect(type.toObject(type.decode(encodeAs(name, body as never)), { longs: Number }), name).toEqual(body)
    expect(decodeAs(name, type.encode(type.fromObject(body)).finish()), name).toEqual(body)
  }
})
