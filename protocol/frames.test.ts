import { expect, test } from 'vitest'
import {
  buildMove,
  buildReply,
  buildRequest,
  longestBody,
  MOVEMENT,
  MoveMode,
  parseMove,
  parseReply,
  parseRequest,
} from './frames'

test('a request without a body is 8 bytes that say 6', () => {
  expect([...buildRequest(7, undefined, 101)]).toEqual([6, 0, 3, 0, 7, 0, 101, 0])
})

test('a request comes back as it was sent', () => {
  const body = Uint8Array.of(1, 2, 3)
  expect(parseRequest(buildRequest(1503, body, 10001))).toEqual({ kind: 3, id: 1503, serial: 10001, body })
})

test('a body that its length field cannot tell is refused', () => {
  expect(buildRequest(1, new Uint8Array(longestBody))).toHaveLength(32769)
  expect(() => buildRequest(1, new Uint8Array(longestBody + 1))).toThrow(/32761/)
})

test('a move on map "m1011" is 21 bytes that say 18', () => {
  const move = { id: 451, map: 'm1011', dir: 3, x: 300, y: 21, mode: MoveMode.run }
  const frame = buildMove(move)
  expect([frame.length, frame[0], frame[13], frame[20]]).toEqual([21, 18, 0, 0])
  const request = parseRequest(frame)
  expect(request && parseMove(request)).toEqual(move)
})

test('what is no frame is none', () => {
  const frame = buildRequest(2, Uint8Array.of(10, 1, 65))
  expect(parseRequest(frame.subarray(0, 7))).toBeUndefined()
  expect(parseRequest(frame.subarray(0, 10))).toBeUndefined()
  expect(parseReply(new Uint8Array(13))).toBeUndefined()
  const move = parseRequest(buildMove({ id: 453, map: 'm1', dir: 0, x: 1, y: 1, mode: 2 }))
  expect(move && parseMove({ ...move, body: move.body.subarray(0, -1) })).toBeUndefined()
})

test('an answer has 14 bytes before its body', () => {
  const body = Uint8Array.of(8, 1)
  const frame = buildReply({ id: 40000, serial: 60000, result: -3, body })
  expect(frame).toHaveLength(16)
  expect(parseReply(frame)).toEqual({ kind: 3, id: 40000, serial: 60000, result: -3, body })
  expect(parseReply(buildReply({ id: 451, kind: MOVEMENT, body }))?.kind).toBe(5)
})

test('no body and an empty body are two things', () => {
  expect(parseReply(buildReply({ id: 633 }))?.body).toBeUndefined()
  expect(parseReply(buildReply({ id: 306, body: new Uint8Array() }))?.body).toEqual(new Uint8Array())
  const late = buildReply({ id: 633, body: Uint8Array.of(1) })
  late.fill(0, 0, 4)
  expect(parseReply(late)?.body).toBeUndefined()
})
