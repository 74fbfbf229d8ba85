import { readFileSync } from 'node:fs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SDK_COMMIT_USERINFO_NODE as Point } from '../config/enums'
import { ConfigAPI } from '../core/ConfigAPI'
import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { GameAPI } from '../core/GameAPI'
import { GameUtils } from '../core/GameUtils'
import { LoaderManager } from '../core/loading/LoaderManager'
import { ServerTimeUtils } from '../core/ServerTimeUtils'
import { StringUtils } from '../core/StringUtils'
import { memoryStorage, useStorage } from '../engine/storage'
import { familyManager } from '../needs/familyManager'
import { SelfData } from '../world/player/SelfData'
import {
  CommonPlatform,
  DebugPlatform,
  DrovanPlatform,
  LianYunPlatform,
  OstrelPlatform,
  PellinPlatform,
  SardoPlatform,
  TemmerPlatform,
  TestPlatform,
} from './channel/adapters'
import { BmobUtils } from './channel/BmobUtils'
import { setEditions } from './channel/editions'
import { HttpUtil } from './channel/HttpUtil'
import { Pfconst } from './channel/Pfconst'
import { PfManger } from './channel/PfManger'
import { QuickH5Platform } from './channel/QuickH5Platform'
import { LoginManager, noticesOf } from './login/LoginManager'
import { ServerManager } from './login/ServerManager'
import { serverState } from './login/serverState'
import { testAddress } from './login/testAddress'

const config = JSON.parse(readFileSync('public/editions.json', 'utf8'))
const fresh = Object.fromEntries(Object.entries(Pfconst))
const bus = EventUtils.instance

let sent: Record<string, unknown>[]
let said: unknown[][]
let replies: Record<string, unknown>
let asked: string[]
/** What the page's address says. */
let query: Record<string, string>
const hearing = {}

beforeEach(() => {
  Object.assign(Pfconst, fresh)
  setEditions(config)
  useStorage(memoryStorage())
  sent = []
  said = []
  asked = []
  replies = {}
  globalThis.platform = undefined
  globalThis.nativeShell = {
    kind: 'android',
    exec: c => sent.push(JSON.parse(c)),
    notchHeight: () => 0,
    statusBarDirection: () => '0',
    isEmulator: () => false,
  }
  HttpUtil.fetch = async address => {
    asked.push(address)
    const hit = Object.keys(replies).find(part => address.includes(part))
    return hit ? new Response(JSON.stringify(replies[hit])) : new Response('', { status: 404 })
  }
  query = {}
  vi.spyOn(StringUtils, '$GET').mockImplementation(key => query[key])
  vi.spyOn(LoaderManager, 'init').mockImplementation(() => {})
  ServerManager.destroyInstance()
  for (const name of [EventType.MAIN_BEFOR_ERR, EventType.SDKLOGIN_SUCCESS, EventType.SERVER_SELECT] as const)
    bus.on(name, (...args: unknown[]) => said.push([name, ...args]), hearing)
})
afterEach(() => bus.offTarget(hearing))

const settle = () => new Promise(done => setImmediate(done))

test('placeholders are filled once each, and values can neither break out nor be filled again', () => {
  Pfconst.pid = 'a_b'
  Pfconst.hotupPid = 'a_b_c'
  Pfconst.accountId = '../{token}?x=1&y'
  Pfconst.token = 't'
  const cases = [
    ['/{pid}/x?pid={pid}', '/a_b/x?pid={pid}'],
    ['/native_version/{pid}', '/native_version/a_b_c'],
    ['{account}|{token}', '..%2F%7Btoken%7D%3Fx%3D1%26y|t'],
    ['{psvrId}{flag}{logintime}{unknown}{constructor}', '-10t{unknown}{constructor}'],
    ['', ''],
  ]
  for (const [template, filled] of cases) expect(Pfconst.parseUrl(template)).toBe(filled)
  expect(Pfconst.parseUrl(undefined)).toBe('')
})

test('a phone names its edition, gets its adapter once and hands over the channel login', () => {
  PfManger.init()
  expect(sent).toEqual([{ func: 'clinetInit' }])
  PfManger.registerNativeCall('pfInit|{"pid":"common1_x","channel":"c|1"}')
  expect([Pfconst.pid, Pfconst.hotupPid, Pfconst.channel]).toEqual(['common1', 'common1_x', 'c|1'])
  const adapter = globalThis.platform
  expect(adapter).toBeInstanceOf(CommonPlatform)
  expect([sent.at(-1), said]).toEqual([{ func: 'initSDK' }, []])
  PfManger.registerNativeCall('pfLogin|{"account":"me","token":"t","gameid":7}')
  expect([Pfconst.accountId, Pfconst.gameId, Pfconst.appId, said.length]).toEqual(['me', '7', '', 1])
  PfManger.registerNativeCall('pfInit|{"pid":"common1"}')
  expect(globalThis.platform).toBe(adapter)
  for (const noise of ['pfLogin|nonsense', 'pfInit|{}', 'constructor|x', 'no bar', 'isSDKVip|1'])
    PfManger.registerNativeCall(noise)
  expect(said.length).toBe(1)
})

test.each([
  ['debug', TestPlatform],
  ['xdevtestx', TestPlatform],
  ['lianyun1', LianYunPlatform],
  ['pellin1', PellinPlatform],
  ['sardo1', SardoPlatform],
  ['drovan1', DrovanPlatform],
  ['ostrel1', OstrelPlatform],
  ['temmer1', TemmerPlatform],
  ['common1', CommonPlatform],
  ['local_x', DebugPlatform],
] as const)('the edition %s speaks through %o', (pid, Adapter) => {
  globalThis.nativeShell = undefined
  query = { pid }
  setEditions({ ...config, endpoints: { ...config.endpoints, xdevtestx: config.endpoints.debug } })
  PfManger.init()
  expect(globalThis.platform?.constructor).toBe(Adapter)
})

test('an edition without services says so instead of starting', () => {
  globalThis.nativeShell = undefined
  query = { pid: 'constructor' }
  PfManger.init()
  expect([globalThis.platform, said]).toEqual([undefined, [['MAIN_BEFOR_ERR', '未知的版本：constructor']]])
})

test('the stored test account logs in by itself, and only on test editions', () => {
  globalThis.nativeShell = undefined
  useStorage(memoryStorage({ lastAccount: 'me' }))
  PfManger.init()
  expect([Pfconst.pid, Pfconst.accountId, said.length]).toEqual(['debug', 'me', 1])
  globalThis.platform = undefined
  query = { pid: 'common1' }
  PfManger.init()
  expect(said.length).toBe(1)
})

// which points each channel hears of, by the number it knows them under
test.each([
  [CommonPlatform, { 6: 3, 7: 4, 9: 5 }],
  [OstrelPlatform, { 6: 3, 7: 4, 9: 5 }],
  [PellinPlatform, { 3: 1, 5: 2, 6: 3, 7: 4, 9: 5 }],
  [DrovanPlatform, { 3: 1, 5: 2, 6: 3, 7: 4, 9: 5 }],
  [SardoPlatform, { 3: 1, 5: 2, 6: 3, 7: 4, 9: 5 }],
  [LianYunPlatform, { 8: 0, 9: 0 }],
  [TemmerPlatform, { 6: 3, 7: 5, 9: 5 }],
] as const)('%s reports its points and pays with its fields', (Adapter, points) => {
  const me = { id: 'r1', realName: '云游子', level: 12, job: 0, gender: 1, zsLevel: 0, serverId: 's1' }
  GameAPI.selfData = me as never
  Pfconst.svrIndex = 3
  const adapter = new Adapter()
  const heard: Record<number, unknown> = {}
  for (let point = 0; point <= Point.MONEY_CHANGE_OTHER; point++) {
    sent = []
    adapter.reportData(point)
    if (sent[0]) heard[point] = sent[0].subType
  }
  expect(heard).toEqual(points)
  sent = []
  adapter.pay('o1', 0, { id: 5, name: '元宝', desc: '一堆' })
  expect(sent[0]).toMatchObject({ func: 'pay', zoneName: '3服', roleId: 'r1', extra: 'o1,s1' })
  expect(sent[0]?.zoneId).toBe(Adapter === CommonPlatform ? '3' : 3)
  // as the login check leaves it
  GameAPI.selfData = new SelfData()
  ConfigAPI.roleId = ''
  sent = []
  adapter.reportData(Point.CREATE_ROLE_BEFOR)
  expect(sent.map(({ roleId, roleLevel }) => [roleId, roleLevel])).toEqual(
    Adapter === PellinPlatform ? [['', '']] : [],
  )
  ConfigAPI.roleId = 'r2'
  Pfconst.newRole = { job: 1, sex: 0 }
  sent = []
  adapter.reportData(Point.CREATE_ROLE_SUCC)
  for (const report of sent) {
    expect(report).toMatchObject({ roleId: 'r2', roleLevel: 1 })
    if ('guildId' in report) expect(report.guildName).toBe('无帮派')
  }
})

test('no field of a pay command or a report stays empty for a player who has everything', () => {
  const critterData = { getValue: () => 7 }
  const me = { id: 'r1', realName: '云游子', level: 12, job: 0, gender: 1, zsLevel: 3, serverId: 's1' }
  GameAPI.selfData = { ...me, critterData, gold: 9 } as never
  Object.assign(Pfconst, { svrIndex: 3, payUrl: '/{pid}/pay', pid: 'common1' })
  Object.assign(ServerTimeUtils, { svrOpenTime: 1000, roleCreateTime: 2500 })
  vi.spyOn(familyManager, 'familyName').mockReturnValue('青云门')
  const reports: Record<string, Record<string, unknown>> = {}
  for (const Adapter of [
    CommonPlatform,
    OstrelPlatform,
    PellinPlatform,
    DrovanPlatform,
    SardoPlatform,
    LianYunPlatform,
    TemmerPlatform,
  ]) {
    sent = []
    const adapter = new Adapter()
    adapter.pay('o1', 0, { id: 5, name: '元宝', desc: '一堆' })
    adapter.reportData(Point.ROLE_LEVEL_UP)
    reports[Adapter.name] = sent[1] ?? {}
    const empty = sent.flatMap(command => Object.keys(command).filter(field => command[field] === ''))
    expect(empty, Adapter.name).toEqual(Adapter === LianYunPlatform ? ['guildId'] : [])
  }
  const { CommonPlatform: common, DrovanPlatform: drovan, SardoPlatform: sardo } = reports
  expect([common?.createTime, drovan?.createTime, sardo?.createTime, sardo?.balance]).toEqual([
    2500,
    2.5,
    '2.5',
    '9',
  ])
})

test('the login service names the server, the ticket and the time', async () => {
  Pfconst.pid = 'common1'
  Pfconst.loginUrl = '/login?pid={pid}'
  const result = { ip: 'h:1', id: 's2', index: 2, name: '二区', status: 1, code: 'ticket', isWhile: '1' }
  replies = {
    '/login': { code: 0, result: { ...result, accountId: 'a', history: '2,,9', info: '{"user_id":1}' } },
  }
  ServerManager.getInstance().getDefaultServer()
  await settle()
  expect(said).toEqual([['SERVER_SELECT']])
  expect([Pfconst.ip, Pfconst.svrIndex, Pfconst.code, Pfconst.isWhite]).toEqual(['h:1', 2, 'ticket', true])
  expect(Pfconst.againAuthData).toEqual({ user_id: 1 })
  // without the server's time the clock goes on
  expect(Math.abs(ServerTimeUtils.svrCurTime - Date.now())).toBeLessThan(1000)
  expect(ServerManager.getInstance().lastServerData.alias).toBe('二区')

  // asked again, and slower than the player who picks another one
  ServerManager.getInstance().getDefaultServer()
  ServerManager.getInstance().lastServerData = { ip: 'h:3', id: 's3', index: 3, alias: '三区', status: 1 }
  Pfconst.code = ''
  await settle()
  expect([Pfconst.ip, Pfconst.serverId, Pfconst.code]).toEqual(['h:3', 's3', 'ticket'])
})

test.each([
  [{ code: 1 }, '账号被冻结，请联系客服'],
  [{ code: 2 }, '验证失败,请重新登录'],
  [{ code: 8, message: '请更新' }, '请更新'],
  [{ code: 0 }, '获取服务器信息失败，请稍后再试'],
  [{ code: 0, result: {} }, '获取服务器信息失败，请稍后再试'],
  [{ code: null, result: {} }, '获取服务器信息失败，请稍后再试'],
  [{}, '获取服务器信息失败，请稍后再试'],
  [undefined, '获取服务器信息失败，请稍后再试'],
])('a login that fails with %j says why', async (reply, text) => {
  Pfconst.pid = 'common1'
  Pfconst.loginUrl = '/login'
  if (reply) replies = { '/login': reply }
  vi.spyOn(GameUtils, 'reloadGame').mockImplementation(() => {})
  ServerManager.getInstance().getDefaultServer()
  await settle()
  expect(said.map(s => s.slice(0, 2))).toEqual([['MAIN_BEFOR_ERR', text]])
})

test('the list shows open servers, the newest and the ones played', async () => {
  Pfconst.pid = 'common1'
  Pfconst.svrListUrl = '/zones'
  Pfconst.histroyServer = '2,,7,1'
  ServerTimeUtils.svrCurTime = 1000
  const server = (index: number | string, startTime: number) => ({
    index,
    startTime,
    alias: `${index}`,
    status: 1,
    ip: '',
    id: '',
  })
  replies = {
    '/zones': [
      { index: 1, name: '一', server: [server(1, 100), server('2', 900), server(3, 500)] },
      { index: 2, name: '二', server: [server(4, 2000)] },
    ],
  }
  const manager = ServerManager.getInstance()
  const load = async () => {
    let done = false
    manager.getServerListData(() => {
      done = true
    })
    await settle()
    return done
  }
  expect(await load()).toBe(true)
  expect([manager.serverList.length, manager.newSid]).toEqual([1, 2])
  expect(manager.histroyList.map(s => s.index)).toEqual([2, 1])
  expect(manager.getServerInfo('3')?.startTime).toBe(500)
  Pfconst.isWhite = true
  await load()
  expect([manager.serverList.length, manager.newSid]).toEqual([2, 4])
  replies = { '/zones': [{ index: 1, name: '一' }] }
  expect([await load(), said.pop()?.[1]]).toEqual([false, '服务器列表解析失败'])
  replies = {}
  expect([await load(), said.pop()?.[1]]).toEqual([false, '获取服务器列表失败'])
})

test.each([
  [0, 0, '维护', false],
  [1, 0, '新服', false],
  [2, 0, '新服', true],
  [3, 0, '拥挤', false],
  [1, 2, '空闲', false],
  [2, 2, '火爆', false],
])('a server of state %i on day %i reads %s', (status, day, label, isNewest) => {
  const startTime = ServerTimeUtils.svrCurTime - day * 86_400_000
  expect(serverState({ index: 1, status, startTime })).toMatchObject({ label, isNewest })
})

test('notices are read whether they come plain or encoded twice', () => {
  const list = [{ name: 'a', desc: 'b' }]
  expect(noticesOf(list)).toEqual(list)
  expect(noticesOf(JSON.stringify(JSON.stringify(list)))).toEqual(list)
  expect(noticesOf('nonsense')).toEqual([])
  expect(noticesOf([{ name: 'a' }, null])).toEqual([{ name: 'a', desc: '' }])
})

test('the debug edition asks for no server versions', async () => {
  Pfconst.pid = 'debug'
  Pfconst.versionUrlServer = '/versions'
  let got: unknown
  LoginManager.instance.reqServerVersion(versions => {
    got = versions
  })
  await settle()
  expect([got, asked]).toEqual([false, []])
})

test('the web kit logs in once it is ready, and asks again when the player only closed its window', () => {
  let ready = () => {}
  const logins: Parameters<NonNullable<typeof globalThis.QuickSDK>['login']>[0][] = []
  globalThis.QuickSDK = {
    init: (_code, _key, _debug, done) => (ready = done),
    login: done => void logins.push(done),
    logout: () => {},
    onLogout: () => {},
    onSwitchAccount: () => {},
  }
  new QuickH5Platform().login()
  expect(logins.length).toBe(0)
  ready()
  logins[0]?.({ status: false, message: 'cancel' })
  logins[1]?.({ status: false, message: 'Failed' })
  expect([logins.length, said]).toEqual([2, []])
  logins[1]?.({ status: true, message: '', data: { uid: 'u1', token: 't', username: '云', channelId: 'c' } })
  expect([Pfconst.accountId, Pfconst.token, said]).toEqual(['u1', 't', [['SDKLOGIN_SUCCESS']]])
  globalThis.QuickSDK = undefined
})

test('forty failures of a run are reported, and none on debug editions', () => {
  setEditions({ ...config, errorUrl: 'https://errors.example.com/event/' })
  const reporter = BmobUtils.getInstance()
  Pfconst.pid = 'debug'
  reporter.reportError(new Error('x'))
  expect(asked).toEqual([])
  Pfconst.pid = 'common1'
  GameAPI.selfData = null
  for (let i = 0; i < 41; i++) reporter.reportError({ stack: 'here' })
  expect(asked.length).toBe(40)
  const query = new URL(asked[0] ?? '').searchParams
  expect(query.get('datestr')).toMatch(/^\d{4}-\d\d-\d\d-\d\d$/)
  expect(query.get('body')).toMatch(/^common1\*\*\d+\*androidhere$/)
})

test('a page may name another game server only for a developer and only among the allowed hosts', () => {
  const cases = [
    ['debug', 'brenmartest:me', '127.0.0.1:81', '127.0.0.1:81'],
    ['debug', 'brenmartest:me', 'evil.example:81', undefined],
    ['debug', 'brenmartest:me', 'evil.example/127.0.0.1', undefined],
    ['debug', 'me', '127.0.0.1:81', undefined],
    ['common1', 'brenmartest:me', '127.0.0.1:81', undefined],
  ] as const
  for (const [pid, account, address, answer] of cases) {
    Object.assign(Pfconst, { pid, accountId: account })
    query = { ip: address }
    expect(testAddress(), `${pid} ${account} ${address}`).toBe(answer)
  }
})
