import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { mapManager } from '../../needs/mapManager'
import { selfData } from '../../needs/selfData'
import type { SelfData } from '../../world/player/SelfData'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { features } from '../features'
import { receive, useFeatures } from '../features.fixture'
import { GameAPI } from '../GameAPI'
import { ServerTimeUtils } from '../ServerTimeUtils'
import net from './feature'
import { NetAPI } from './NetAPI'
import { lastWire, useFakeServer } from './net.fixture'

useFakeServer()

let log: unknown[]
const note = (event: string) => () => void log.push(event)
/** Any result but 0 is a failure. */
const REFUSED = 5
useFeatures(net, {
  prepared: note('prepared'),
  looks: note('looks'),
  record: note('record'),
  newDay: note('new day'),
})

beforeEach(() => {
  log = []
  vi.spyOn(selfData, 'create').mockImplementation(() => {
    GameAPI.selfData = { id: 'me', job: 0 } as SelfData
  })
  vi.spyOn(mapManager, 'doEnterMap').mockImplementation((...place) => void log.push(place))
})
afterEach(() => {
  EventUtils.instance.offTarget(log)
  GameAPI.selfData = null
})

test('keeps the times of the login request until the player enters the world', () => {
  receive(ProtoId.S_1, { openServerTime: 1 })
  receive(ProtoId.S_3, {})
  receive(ProtoId.S_4, {})
  EventUtils.instance.on(EventType.ENTER_GAME, () => log.push(ServerTimeUtils.svrOpenTime), log)
  receive(ProtoId.S_2, { mapId: 'm5', currentX: 3, currentY: 4, openServerTime: 7000 })
  expect(log).toEqual(['prepared', 'looks', 'record', ['m5', 3, 4], 1])
  expect(ServerTimeUtils.svrOpenTime).toBe(7000)
})

test('sends a player who was on a cross-server map back there', () => {
  receive(ProtoId.S_1, {})
  receive(ProtoId.S_2, { kuaFuStatus: 1, address: 'cross', port: 9, token: 'key', mapId: 'm5' })
  expect(log).toEqual(['record'])
  expect(lastWire().url).toBe('ws://cross:9')
})

test.each([
  [ProtoId.S_1, EventType.LOGIN_CHECK_RESP, [REFUSED, null]],
  [ProtoId.S_2, EventType.LOGIN_INIT_ERR_RESP, [REFUSED]],
  [ProtoId.S_3, EventType.LOGIN_INIT_ERR_RESP, [REFUSED]],
  [ProtoId.S_4, EventType.LOGIN_INIT_ERR_RESP, [REFUSED]],
])('reports a refusal by S_%i and stops the login', (id, event, args) => {
  EventUtils.instance.on(event, (...emitted: unknown[]) => log.push(emitted), log)
  receive(id, undefined, REFUSED)
  expect(log).toEqual([args])
})

test('takes all login data after a restored connection, after beginning a missed day', () => {
  vi.spyOn(selfData, 'renew').mockImplementation(take => take(GameAPI.me))
  const timeOf = (day: number, hour: number) => new Date(2030, 0, day, hour).getTime()
  /** Restores the connection at a time, and returns what happens then. */
  const reconnectAt = (day: number, hour: number) => {
    log = []
    ServerTimeUtils.svrCurTime = timeOf(day, hour)
    receive(ProtoId.S_11, { prepared: {}, looks: {}, record: {} })
    return log
  }
  receive(ProtoId.S_1, { serverCurTime: timeOf(1, 20) })
  receive(ProtoId.S_2, {})
  const loginSteps = ['prepared', 'looks', 'record']
  expect(reconnectAt(1, 23)).toEqual(loginSteps)
  expect(reconnectAt(2, 8)).toEqual(['new day', ...loginSteps])
  expect(reconnectAt(2, 9)).toEqual(loginSteps)
  // a player who is online hears of midnight from the server, whatever the result of the message
  log = []
  receive(ProtoId.S_26, { time: String(timeOf(3, 0)) }, REFUSED)
  expect(log).toEqual(['new day'])
  expect(reconnectAt(3, 1)).toEqual(loginSteps)
  // the server sends the data again when a day or a system begins
  log = []
  receive(ProtoId.S_42, { prepared: {}, looks: {}, record: {} })
  expect(log).toEqual(loginSteps)
  // a message without login data
  log = []
  receive(ProtoId.S_11, { mapId: 'm5' })
  expect(log).toEqual([])
})

test('keeps newer data when login data arrives while features are still loading', () => {
  vi.spyOn(selfData, 'renew').mockImplementation(take => take(GameAPI.me))
  /** What the client shows: bound coins, by a feature that is loaded already, and a card's level, by a later one. */
  const known = { purse: '', card: 0 }
  features.add({
    record: ({ bindMoney }) => void (known.purse = bindMoney),
    messages: { [ProtoId.S_603]: ({ list }) => void (known.purse = list[0]?.text ?? '') },
  })
  NetAPI.getInstance().connect('game:1')
  const server = lastWire()
  server.accept()
  receive(ProtoId.S_1, {})
  features.expectMore()
  const sendLoginData = (bindMoney: string, card: number) =>
    server.sendMessage(ProtoId.S_42, {
      prepared: { tuJianInfos: [{ lv: card }] },
      looks: {},
      record: { bindMoney },
    })
  // the message about the card waits for its feature, so it is handled after newer data
  server.sendMessage(ProtoId.S_871, { lv: 1 })
  sendLoginData('50', 2)
  server.sendMessage(ProtoId.S_603, { list: [{ att: ATT.attr_bind_money, text: '70' }] })
  expect(server.ids).not.toContain(ProtoId.C_42)
  features.add({
    prepared: ({ tuJianInfos }) => void (known.card = tuJianInfos[0]?.lv ?? 0),
    messages: { [ProtoId.S_871]: ({ lv }) => void (known.card = lv) },
  })
  features.noteAllLoaded()
  // so the client requests all data again
  expect(known).toEqual({ purse: '70', card: 1 })
  expect(server.ids).toContain(ProtoId.C_42)
  sendLoginData('70', 2)
  expect(known).toEqual({ purse: '70', card: 2 })
})
