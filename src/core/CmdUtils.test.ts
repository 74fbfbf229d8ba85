import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../config/ATT'
import { DataManager } from '../config/DataManager'
import type { SelfData } from '../world/SelfData'
import { CmdUtils } from './CmdUtils'
import { GameAPI } from './GameAPI'
import * as commands from './needs.commands'
import { uiManager } from './needs.handlers'
import { ServerTimeUtils } from './ServerTimeUtils'
import { UserConfigManager } from './UserConfigManager'

/** What the other rooms were asked for, each call by its name. */
let log: unknown[][] = []
const attributes = new Map<ATT, unknown>()
const npc = { mapId: 'm2', initX: 5, initY: 6, transferId: 't9', name: '铁匠' }

beforeEach(() => {
  log = []
  attributes.clear()
  const slots: Record<string, () => unknown>[] = [
    uiManager,
    commands.mapManager,
    commands.selfControl,
    commands.taskManager,
    commands.popManager,
  ] as never
  for (const slot of slots)
    for (const call of Object.keys(slot))
      vi.spyOn(slot, call as never).mockImplementation(((...args: unknown[]) => {
        log.push([call, ...args])
      }) as never)
  vi.spyOn(UserConfigManager, 'save').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  DataManager.setTable('NpcCfg', [['1001', npc]] as never)
  GameAPI.selfData = {
    curMapId: 'm1',
    critterData: { getValue: (att: ATT) => attributes.get(att) },
  } as unknown as SelfData
})
afterEach(() => {
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

const talk = { cmd: 'npc', pars: '1001' }

test.each<[unknown[], unknown[][]]>([
  [['open', 'BagPanel'], [['showPanel', 'BagPanel', undefined]]],
  [['open', 'BagPanel', 'tab=2&sub=a=1'], [['showPanel', 'BagPanel', { tab: '2', sub: 'a=1' }]]],
  [['show', 'BagPanel', '3'], [['showOrHidePanel', 'BagPanel', '3']]],
  [['open', 'BagPanel', 'a|b'], [['showPanel', 'BagPanel', { 'a|b': undefined }]]],
  [['open'], []],
  [['open', 'BagPanel', 1, 2], []],
  [['npc', '1001'], [['startAutoMoveToMap', 'm2', 5, 6, 2, talk, 't9']]],
  [['npc', '1'], []],
  [['flynpc', '7'], [['fly2Npc', '7', undefined]]],
  [['flynpc', '7', 1], []],
  [['task', 'flynpc', '1001', 0, 'buy'], [['fly2Npc', '1001', 'buy']]],
  [['flyPos', 't1'], [['flyByTransfer', 't1']]],
  [['autofight'], [['stopAutoMove'], ['startAutoFight']]],
  [['goto', ['m1', 2, 3]], [['startAutoMoveToMap', 'm1', 2, 3, 1, null]]],
  [['goto', 'm1', '2', '3'], [['startAutoMoveToMap', 'm1', '2', '3', 1, null]]],
  [['gotofight', ['m1', 2, 3]], [['startAutoMoveToMap', 'm1', 2, 3, 1, { cmd: 'autofight' }]]],
  [['taskid', 'T1'], [['doTaskById', 'T1']]],
  [['enter', 'm3'], [['enterMap', 'm3']]],
  [
    ['huodong', 'hd_dfzc1'],
    [
      ['showPanel', 'ActivityPop', 'hd_dfzc1'],
      ['showPanel', 'BattlePanel', 2],
    ],
  ],
  [['Open', 'BagPanel'], []],
  [['toString'], []],
  [[], []],
])('%j', (list, calls) => {
  CmdUtils.doCmd(list)
  expect(log).toEqual(calls)
})

test('a teleport to another map asks first, and within the map happens at once', () => {
  CmdUtils.doCmd(['flynpc', '1001', '1'])
  CmdUtils.doCmd(['tipflynpc2up', '1001', 26])
  expect(log.map(([call, text]) => [call, text])).toEqual([
    ['openPop', '确定要传送到铁匠吗'],
    ['openPop', '是否立即切换地图前往铁匠提升？'],
  ])
  expect(log[1]?.[4]).toMatchObject({ check: 26, buttonNum: 2 })
  const [, , sure] = log[0] as [string, string, () => void]
  log = []
  sure()
  GameAPI.selfData = { curMapId: 'm2' } as SelfData
  CmdUtils.doCmd(['tipflynpc2up', '1001', 26])
  expect(log).toEqual([
    ['fly2Npc', '1001', undefined],
    ['fly2Npc', '1001'],
  ])
})

test('the guild boss shows once an hour, to members only', () => {
  ServerTimeUtils.svrOpenTime = 0
  ServerTimeUtils.svrCurTime = 7_300_000
  CmdUtils.clickText('huodong,familybossmap')
  expect(log).toEqual([])
  attributes.set(ATT.net_guild_id, 'g1')
  for (const time of [7_300_000, 8_000_000, 11_000_000]) {
    ServerTimeUtils.svrCurTime = time
    CmdUtils.clickText('huodong,familybossmap')
  }
  expect(log).toEqual(Array(2).fill(['showPanel', 'ActivityPop', 'familybossmap']))
})

test('a kept command runs like its list', () => {
  CmdUtils.doCmdOption({ cmd: 'open', pars: 'BagPanel', parsEx: 'tab=1' })
  CmdUtils.doCmdOption(['enter', 'm3'] as never)
  CmdUtils.doCmdOption(null)
  expect(log).toEqual([
    ['showPanel', 'BagPanel', { tab: '1' }],
    ['enterMap', 'm3'],
  ])
})

test('recycling from anywhere is open to those who ever paid; others may become members', () => {
  vi.spyOn(commands.vipManager, 'getPermissionWithMinLv').mockReturnValue('VIP2')
  CmdUtils.openRecycleDlg()
  expect(log[0]?.[1]).toContain('开通<color=#64ea1a>VIP2</color>')
  GameAPI.selfData = { rechargeRmb: 1 } as SelfData
  CmdUtils.openRecycleDlg()
  expect(log[1]).toEqual(['showPanel', 'RecyleView'])
})
