import { expect, onTestFinished, test, vi } from 'vitest'
import { NetSocket } from './NetSocket'
import { lastWire, useFakeServer, wires } from './net.fixture'

useFakeServer()

function connected() {
  const socket = new NetSocket()
  const heard: boolean[] = []
  socket.connectSocket('one:1', open => heard.push(open))
  lastWire().accept()
  return { socket, heard }
}

test('an open connection to the same address serves again', () => {
  const { socket, heard } = connected()
  socket.connectSocket('one:1', open => heard.push(open))
  expect([heard, wires.length, socket.isConnected]).toEqual([[true, true], 1, true])
})

test('another address gets a connection of its own', () => {
  const { socket, heard } = connected()
  socket.connectSocket('two:2', open => heard.push(open))
  expect([heard, wires[0]?.readyState, lastWire().url]).toEqual([[true], 3, 'ws://two:2'])
})

test('a page that came over https opens sealed lines', () => {
  vi.stubGlobal('location', { protocol: 'https:' })
  onTestFinished(() => void vi.unstubAllGlobals())
  connected()
  expect(lastWire().url).toBe('wss://one:1')
})

test('a lost connection is told, one that is closed on request is not', () => {
  const lost = connected()
  lastWire().drop()
  const closed = connected()
  const wire = lastWire()
  closed.socket.close()
  wire.drop()
  expect([lost.heard, closed.heard]).toEqual([[true, false], [true]])
})

test('an address that is none fails like a server that is not there', () => {
  NetSocket.openWire = () => {
    throw new SyntaxError('no address')
  }
  const heard: boolean[] = []
  new NetSocket().connectSocket('', open => heard.push(open))
  expect(heard).toEqual([false])
})
