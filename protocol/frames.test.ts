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

test('a request without a body takes 8 bytes, and its length field says 6', () => {
  expect([...buildRequest(7, undefined, 101)]).toEqual([6, 0, 3, 0, 7, 0, 101, 0])
})

test('a parsed request equals the one that was built', () => {
  const body = Uint8Array.of(1, 2, 3)
  expect(parseRequest(buildRequest(1503, body, 10001))).toEqual({ kind: 3, id: 1503, serial: 10001, body })
})

test('a body that is too long for the length field throws an error', () => {
  expect(buildRequest(1, new Uint8Array(longestBody))).toHaveLength(32769)
  expect(() => buildRequest(1, new Uint8Array(longestBody + 1))).toThrow(/32761/)
})

test('a move on the map "m1011" takes 21 bytes, and its length field says 18', () => {
  const move = { id: 451, map: 'm1011', dir: 3, x: 300, y: 21, mode: MoveMode.run }
  const frame = buildMove(move)
  expect(frame).toHaveLength(21)
  expect(frame[0]).toBe(18)
  // the end of the map's name, and the unused last byte
  expect(frame[13]).toBe(0)
  expect(frame[20]).toBe(0)
  const request = parseRequest(frame)
  expect(request && parseMove(request)).toEqual(move)
})

test('truncated frames are rejected', () => {
  const frame = buildRequest(2, Uint8Array.of(10, 1, 65))
  expect(parseRequest(frame.subarray(0, 7))).toBeUndefined()
  expect(parseRequest(frame.subarray(0, 10))).toBeUndefined()
  expect(parseReply(new Uint8Array(13))).toBeUndefined()
  const move = parseRequest(buildMove({ id: 453, map: 'm1', dir: 0, x: 1, y: 1, mode: 2 }))
  expect(move && parseMove({ ...move, body: move.body.subarray(0, -1) })).toBeUndefined()
})

test('a reply has 14 bytes before its body', () => {
  const body = Uint8Array.of(8, 1)
  const frame = buildReply({ id: 40000, serial: 60000, result: -3, body })
  expect(frame).toHaveLength(16)
  expect(parseReply(frame)).toEqual({ kind: 3, id: 40000, serial: 60000, result: -3, body })
  expect(parseReply(buildReply({ id: 451, kind: MOVEMENT, body }))?.kind).toBe(5)
})

test('a missing body differs from an empty one', () => {
  expect(parseReply(buildReply({ id: 633 }))?.body).toBeUndefined()
  expect(parseReply(buildReply({ id: 306, body: new Uint8Array() }))?.body).toEqual(new Uint8Array())
  // with a length of 0, bytes after the header are ignored
  const withoutLength = buildReply({ id: 633, body: Uint8Array.of(1) })
  withoutLength.fill(0, 0, 4)
  expect(parseReply(withoutLength)?.body).toBeUndefined()
})
