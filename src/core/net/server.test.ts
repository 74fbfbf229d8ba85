// The client's side of the connection against the real local server.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import WebSocket from 'ws'
import { ProtoId } from '../../../protocol/ids'
import { startServer } from '../../../server/client.fixture'
import { mapManager } from '../../needs/mapManager'
import { pfconst } from '../../needs/pfconst'
import { uiManager } from '../../needs/uiManager'
import { ConfigAPI } from '../ConfigAPI'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import type { EventName } from '../events'
import { GameAPI } from '../GameAPI'
import { NetAPI } from './NetAPI'
import { NetSocket, type Wire } from './NetSocket'
import { useFakeServer } from './net.fixture'
import { ReConnectManager } from './ReConnectManager'

// only prepares the tests and cleans up after them: the connections below lead to the real server
useFakeServer()

const bus = EventUtils.instance
const net = () => NetAPI.getInstance()
/** Resolves with the arguments of the next event. */
const next = (key: EventName) =>
  new Promise<unknown[]>(resolve => bus.once(key, (...args: unknown[]) => resolve(args), next))

let connection: WebSocket | undefined

beforeEach(() => {
  NetSocket.openWire = url => {
    connection = new WebSocket(url)
    return connection as unknown as Wire
  }
  bus.on(EventType.SOCKET_CONNECT, () => net().loginCheckReq(), next)
})
afterEach(() => {
  bus.offTarget(next)
  ReConnectManager.destroyInstance()
  GameAPI.selfData = null
})

test('puts a player back in the same place after a lost connection', async () => {
  const { server } = await startServer()
  const ip = `127.0.0.1:${server.port}`
  const login = { ...pfconst.login(), accountId: 'ann', serverId: 's1', ip }
  vi.spyOn(pfconst, 'login').mockReturnValue(login)

  net().connect(ip)
  await next(EventType.SOCKET_CONNECT)
  const id = await new Promise<string>(created =>
    NetAPI.sendMsgCallBack(ProtoId.C_10, { name: '云中客', job: 1 }, reply => created(reply?.id ?? '')),
  )
  NetAPI.sendMsg(ProtoId.C_2, { id })
  const [result, record] = (await next(ProtoId.S_2)) as [number, { id: string; mapId: string }]
  expect(result).toBe(0)
  expect(record.id).toEqual(id)

  vi.spyOn(uiManager, 'exists').mockReturnValue(true)
  vi.spyOn(mapManager, 'curMapId').mockReturnValue(record.mapId)
  const enter = vi.spyOn(mapManager, 'doEnterMap')
  Object.assign(GameAPI, { selfData: { id } })
  NetAPI.reconnect = () => ReConnectManager.getInstance().lost()
  connection?.terminate()
  await next(ProtoId.S_12)
  expect(enter.mock.calls[0]?.[0]).toBe(record.mapId)
  expect(ConfigAPI.isReConnect).toBe(false)
})
