import { expect, onTestFinished, test, vi } from 'vitest'
import { NetSocket } from './NetSocket'
import { CLOSED, lastWire, useFakeServer, wires } from './net.fixture'

useFakeServer()

function connected() {
  const socket = new NetSocket()
  const states: boolean[] = []
  socket.connectSocket('one:1', open => states.push(open))
  lastWire().accept()
  return { socket, states }
}

test('uses an open connection to the same address again', () => {
  const { socket, states } = connected()
  socket.connectSocket('one:1', open => states.push(open))
  expect(states).toEqual([true, true])
  expect(wires.length).toBe(1)
  expect(socket.isConnected).toBe(true)
})

test('opens a new connection for another address', () => {
  const { socket, states } = connected()
  socket.connectSocket('two:2', open => states.push(open))
  expect(states).toEqual([true])
  expect(wires[0]?.readyState).toBe(CLOSED)
  expect(lastWire().url).toBe('ws://two:2')
})

test('opens secure connections on a page loaded over https', () => {
  vi.stubGlobal('location', { protocol: 'https:' })
  onTestFinished(() => void vi.unstubAllGlobals())
  connected()
  expect(lastWire().url).toBe('wss://one:1')
})

test('reports a lost connection, but not one that was closed on request', () => {
  const lost = connected()
  lastWire().drop()
  const closed = connected()
  const wire = lastWire()
  closed.socket.close()
  wire.drop()
  expect([lost.states, closed.states]).toEqual([[true, false], [true]])
})

test('handles an invalid address like an unreachable server', () => {
  NetSocket.openWire = () => {
    throw new SyntaxError('no address')
  }
  const states: boolean[] = []
  new NetSocket().connectSocket('', open => states.push(open))
  expect(states).toEqual([false])
})
