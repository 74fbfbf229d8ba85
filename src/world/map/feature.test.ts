import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { hear, useFeatures } from '../../core/features.fixture'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { lastWire, pass, useFakeServer } from '../../core/net/net.fixture'
import map from './feature'
import { MapManager } from './MapManager'
import { useWorld } from './world.fixture'

useFakeServer()
useWorld()
useFeatures(map)

let entered: unknown[]
beforeEach(() => {
  entered = []
  MapManager.getInstance().curMapId = 'm1'
  vi.spyOn(MyLog, 'error').mockReturnValue()
  vi.spyOn(MapManager.getInstance(), 'doEnterMap').mockImplementation(id => void entered.push(id))
})
afterEach(() => {
  ConfigAPI.IS_ENTER_GAME = false
})

const move = (mapId: string) => hear(ProtoId.S_455, { mapId })
function firstMapLoads(): void {
  ConfigAPI.IS_ENTER_GAME = true
  EventUtils.instance.emit(EventType.MAP_ENTER, 'm1', 'm1')
}

test.each<[what: string, orders: () => void, enters: string[]]>([
  ['only the last of two counts', () => [move('m9'), move('m2')], ['m2']],
  ['a new connection has said where the player is', () => [move('m9'), hear(ProtoId.S_11, {})], []],
  [
    'the cross-server has said where the player is',
    () => [move('m9'), hear(ProtoId.S_632, { mapId: 'm3' })],
    ['m3'],
  ],
])('a move while the first map loads waits for it: %s', (_what, orders, enters) => {
  orders()
  firstMapLoads()
  pass(0.1)
  expect(entered).toEqual(enters)
})

test('a move that has waited gives way to a newer one', () => {
  move('m9')
  firstMapLoads()
  move('m2')
  pass(0.1)
  expect(entered).toEqual(['m2'])
})

test.each([
  ['an own map ends', 'm1011', 0],
  ['a cross-server map keeps', 'm81601', 1],
  ['a map that nobody knows keeps', 'nowhere', 1],
])('a move to %s the link to the cross-server', (_what, mapId, state) => {
  ConfigAPI.IS_ENTER_GAME = true
  NetAPI.getInstance().connectKuafu('cross', 1, 'key')
  move(mapId)
  expect(NetAPI.getInstance().kuafu_connected).toBe(state)
})

test('a player whom the cross-server refuses goes on at once on the present map', () => {
  ConfigAPI.IS_ENTER_GAME = true
  NetAPI.getInstance().connectKuafu('cross', 1, 'key')
  lastWire().accept()
  hear(ProtoId.S_632, undefined, 5)
  expect([NetAPI.getInstance().kuafu_connected, entered]).toEqual([0, []])
})

test('a login that led to the cross-server, and back from there, needs no map before', () => {
  MapManager.getInstance().curMapId = ''
  NetAPI.getInstance().connectKuafu('cross', 1, 'key')
  lastWire().accept()
  move('m1011')
  hear(ProtoId.S_632, undefined, 5)
  expect([NetAPI.getInstance().kuafu_connected, entered]).toEqual([0, ['m1011']])
})
