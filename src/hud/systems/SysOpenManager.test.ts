import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { features } from '../../core/features'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { activeManager } from '../../needs/activeManager'
import { Pfconst } from '../../platform/channel/Pfconst'
import { TASK_STATUS } from '../../tasks/records/taskConst'
import { MsgManager } from '../../ui/notices/MsgManager'
import { SelfData } from '../../world/player/SelfData'
import type { SysOpenRow, SysStayRow } from '../tables'
import { SysOpenManager } from './SysOpenManager'

/** The reported changes, as "+so_x" and "-so_x". */
let reported: string[]
let day: number
let ends: (() => void)[]

beforeEach(() => {
  for (const kind of ['log', 'info'] as const) vi.spyOn(console, kind).mockReturnValue()
  day = 1
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockImplementation(() => day)
  GameAPI.selfData = new SelfData()
  reported = []
  ends = [
    EventUtils.instance.on(EventType.SYSTEM_OPEN, row => reported.push(`+${row.id}`)),
    EventUtils.instance.on(EventType.SYSTEM_CLOSE, row => reported.push(`-${row.id}`)),
  ]
})
afterEach(() => {
  for (const end of ends) end()
  SysOpenManager.destroyInstace()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

const rule = (id: string, openType: number, ...openPars: number[]): SysOpenRow => ({
  id,
  name: id,
  openType,
  openPars,
})
const player = (level: number, values: Partial<Record<ATT, unknown>> = {}): void => {
  GameAPI.me.level = level
  for (const [att, value] of Object.entries(values)) GameAPI.setPlayerValue(Number(att), value)
}
/** Starts a login with these systems. */
function startLogin(rows: SysOpenRow[], stay: SysStayRow[] = [], block = ''): SysOpenManager {
  DataManager.setTable(
    'SysOpenCfg',
    rows.map(row => [row.id, row]),
  )
  DataManager.setTable(
    'SysStayCfg',
    stay.map(row => [row.id, row]),
  )
  DataManager.setTable('ConstCfg', [['sysOpenBlock', { id: 'sysOpenBlock', value: block }]])
  SysOpenManager.destroyInstace()
  SysOpenManager.instance.init()
  return SysOpenManager.instance
}
const idsOf = (rows: readonly SysOpenRow[]) => rows.map(({ id }) => id)

test.each<[openType: number, pars: number[], level: number, day: number, ATT_values: object, opens: boolean]>(
  [
    [0, [50], 50, 1, {}, true],
    [0, [50], 49, 1, {}, false],
    [0, [50], 88, 1, { [ATT.openedLevel]: 49 }, false],
    [7, [3, 20], 20, 3, {}, true],
    [7, [3, 20], 20, 2, {}, false],
    [8, [3], 1, 3, {}, true],
    [8, [3], 1, 4, {}, false],
    [14, [1], 99, 9, {}, false],
    [16, [4], 1, 1, { [ATT.net_vip]: 4 }, true],
    // type 17 compares the total in cents, type 18 in yuan
    [17, [1, 100], 1, 1, { [ATT.attr_ZRMB]: 100 }, true],
    [18, [1, 100, 5], 1, 1, { [ATT.attr_ZRMB]: 9999 }, false],
    [18, [1, 100, 5], 1, 1, { [ATT.attr_ZRMB]: 10_000 }, true],
    [18, [1, 100, 5], 1, 1, { [ATT.net_vip]: 5 }, true],
    [18, [1, 100], 1, 1, { [ATT.net_vip]: 5 }, false],
    [20, [2, 4, 10], 10, 5, {}, false],
    [24, [0, 10, 20], 19, 1, {}, true],
    [24, [0, 10, 20], 20, 1, {}, false],
    [26, [1, 2], 1, 1, { [ATT.net_zslevel]: 2 }, true],
    [27, [1, 5, 3], 5, 1, { [ATT.net_yuanshen_lv]: 2 }, false],
    [28, [1, 5, 3], 5, 1, { [ATT.net_zslevel]: 3 }, true],
    [5, [], 999, 99, {}, false],
  ],
)('type %i with %j at level %i on day %i and %j: %s', (openType, pars, level, today, values, opens) => {
  day = today
  player(level, values)
  expect(startLogin([rule('so_x', openType, ...pars)]).isOpenById('so_x')).toBe(opens)
})

test('offers need more than a level, and some attributes open a system at once', () => {
  const ids = ['so_firstrecharge', 'so_chaozhigift', 'so_zanzhu']
  const rows = ids.map(id => rule(id, 0, 1))
  player(9)
  expect(idsOf(startLogin(rows).getOpenedData())).toEqual(['so_zanzhu'])
  const cards = { [ATT.attr_huangjin_vip]: 1, [ATT.attr_zuanshi_vip]: 1, [ATT.attr_wangzhe_vip]: 1 }
  player(9, { [ATT.attr_ZRMB]: 1, ...cards, [ATT.shengShouOpen]: 1 })
  const holy = { ...rule('so_holy', 5), openEquip: 'shengShouOpen' } as const
  expect(idsOf(startLogin([...rows, holy]).getOpenedData())).toEqual(['so_firstrecharge', 'so_holy'])
})

test('a new level opens the systems that wait for it, and reports each once', () => {
  player(49)
  const systems = startLogin([
    { ...rule('so_late', 0, 50), sortIndex: 9 },
    { ...rule('so_first', 0, 50), sortIndex: 1 },
    rule('so_other', 0, 51),
    rule('so_days', 7, 2, 50),
  ])
  player(50)
  systems.triggerByLv(50)
  systems.triggerByLv(50)
  expect(reported).toEqual(['+so_first', '+so_late'])
  expect(systems.checkSysHasOpened('so_late')).toBe(true)
  expect(systems.getOpenDataById('so_other')).toBeNull()
  day = 2
  systems.triggerByOpenDay()
  expect(reported.slice(2)).toEqual(['+so_days'])
})

test('systems of types 31 and 32 open on a new day', () => {
  GameAPI.me.verediInfo = { vereDiLevel: 5 } as SelfData['verediInfo']
  vi.spyOn(activeManager, 'smtouziIsShow').mockReturnValue([{ id: 'plan', until: '' }])
  const systems = startLogin([rule('so_31', 31, 2, 5), rule('so_32', 32, 2, 5)])
  day = 2
  systems.triggerByOpenDay()
  expect(reported).toEqual(['+so_31', '+so_32'])
})

test('systems open when their task is accepted or finished', () => {
  const systems = startLogin([
    { ...rule('so_done', 2), openPars: ['TZ005'] },
    { ...rule('so_held', 3), openPars: ['TZ005'] },
  ])
  const { TASK_STATE_ACCEPTED, TASK_STATE_PASSED } = TASK_STATUS
  GameAPI.me.tasks.set('TZ005', { id: 'TZ005', status: TASK_STATE_ACCEPTED, config: {}, count: [] })
  systems.triggerByTask('TZ005', TASK_STATE_ACCEPTED)
  GameAPI.me.finishTaskList.set('TZ005', true)
  systems.triggerByTask('TZ005', TASK_STATE_PASSED)
  expect(reported).toEqual(['+so_held', '+so_done'])
})

test('an activity opens one of its systems at a time, and closes it', () => {
  const open = vi.spyOn(activeManager, 'activeIsOpen').mockReturnValue(false)
  const systems = startLogin([
    { ...rule('so_a', 0, 0), activityId: 'hd1' },
    { ...rule('so_b', 0, 0), activityId: 'hd1' },
  ])
  expect(systems.triggerByActivity('hd1')?.id).toBe('so_a')
  expect(systems.triggerByActivity('hd1')?.id).toBe('so_b')
  expect(systems.triggerByActivity('hd1')).toBeNull()
  expect(systems.isOpenById('so_a')).toBe(false)
  open.mockReturnValue(true)
  expect(systems.isOpenById('so_a')).toBe(true)
  expect(systems.closeByActivity('hd1')).toBe(true)
  expect(systems.closeByActivity('hd2')).toBe(false)
  expect(reported).toEqual(['+so_a', '+so_b', '-so_a'])
})

test('systems opened by a guild or game master stay open until they are closed, or until the next login', () => {
  const rows = [rule('so_guild', 14, 3), rule('so_level', 0, 99)]
  const systems = startLogin(rows, [], 'so_level;p1')
  Pfconst.pid = 'p1'
  systems.triggerByFamilyLv(2)
  expect(reported).toEqual([])
  systems.triggerByFamilyLv(3)
  systems.openAllSystem()
  expect(systems.isOpenById('so_guild')).toBe(true)
  expect(systems.isOpenById('so_level')).toBe(true)
  systems.sysClose('so_guild')
  expect(systems.isOpenById('so_guild')).toBe(false)
  expect(reported).toEqual(['+so_guild', '+so_level', '-so_guild'])
  expect(idsOf(startLogin(rows).getOpenedData())).toEqual([])
})

test('a system can be blocked in an edition', () => {
  Pfconst.pid = 'p2'
  player(9, { [ATT.shengShouOpen]: 1 })
  const row = { ...rule('so_x', 0, 1), openEquip: 'shengShouOpen' } as const
  const systems = startLogin([row], [], '#so_y;p2#so_x;p1,p2')
  expect(systems.isOpenById('so_x')).toBe(false)
  Pfconst.pid = 'p3'
  expect(systems.isOpenById('so_x')).toBe(true)
})

test('a listener may close and open systems while others are being checked', () => {
  const systems = startLogin([rule('so_a', 0, 5), rule('so_b', 0, 5)])
  const end = EventUtils.instance.on(EventType.SYSTEM_OPEN, row => {
    if (row.id !== 'so_a') return
    systems.sysClose('so_b')
    systems.triggerByLv(5)
  })
  player(5)
  systems.triggerByLv(5)
  end()
  expect(reported).toEqual(['+so_a', '-so_b', '+so_b'])
  expect(idsOf(systems.getOpenedData())).toEqual(['so_a', 'so_b'])
})

test('a panel belongs to a system, as a whole or by its tab', () => {
  const show = vi.spyOn(MsgManager, 'showError').mockReturnValue()
  expect(new SysOpenManager().checkIsOpen('BagPanel')).toBe(true)
  player(9)
  const systems = startLogin([
    { ...rule('so_bag', 0, 1), cmd: ['open', 'BagPanel'] },
    { ...rule('so_store', 0, 99), cmd: ['open', 'BagPanel', '2'], desc: 'e_store' },
    { ...rule('so_child', 0, 1), cmd: ['show', 'WingPanel', 3], parentId: 'so_store' },
  ])
  expect(systems.checkIsOpen('BagPanel')).toBe(true)
  expect(systems.checkIsOpen('BagPanel', { tab: 2, tellsWhy: true })).toBe(false)
  expect(systems.checkIsOpen('BagPanel', { tab: { par1: '2' } })).toBe(false)
  expect(systems.checkIsOpen('BagPanel', { tab: { tab: 7 } })).toBe(true)
  expect(systems.checkIsOpen('WingPanel')).toBe(false)
  expect(systems.checkIsOpen('NobodysPanel', { tab: 1 })).toBe(true)
  expect(show.mock.calls.splice(0)).toEqual([['e_store']])
  // the player has the level, and only has to wait for his turn
  const say = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  player(120, { [ATT.openedLevel]: 50 })
  systems.checkIsOpen('BagPanel', { tab: 2, tellsWhy: true })
  expect(show.mock.calls).toEqual([])
  expect(say.mock.calls).toEqual([[expect.stringContaining('so_store即将开启')]])
})

test('a folded row keeps the buttons that are meant for the player’s level, day and edition', () => {
  player(10)
  const row = (id: string, colId: number, rowId = 1) => ({ ...rule(id, 0, 1), rowId, colId })
  const stays = (id: string, index: number, columns: Partial<SysStayRow> = {}): SysStayRow => ({
    id,
    index,
    minLv: 1,
    maxLv: 99,
    ...columns,
  })
  const rows = ['a', 'b', 'c', 'd', 'e', 'f'].map((id, i) => row(id, 9 - i))
  const stay = ['f', 'e', 'd', 'c', 'b'].map((id, i) => stays(id, i))
  const shown = (list: SysStayRow[]) =>
    startLogin([...rows, row('other', 1, 2)], list)
      .getStayData(1)
      .map(({ id }) => id)
  expect(shown([...stay, stays('other', 0), stays('a', -1, { minLv: 11 })])).toEqual(['f', 'e', 'd', 'c'])
  expect(shown([stays('a', 0, { minDay: 2, maxDay: 3 }), stays('b', 1, { maxDay: 0 })])).toEqual(['b'])
  Pfconst.pid = '7'
  expect(shown([...stay, stays('a', 9, { pids: [7] })])).toEqual(['a'])
})

test('an offer that is used up closes its system for good', () => {
  const left = new Set(['so_shop', 'so_gifts'])
  features.add({ offers: { so_shop: () => left.has('so_shop'), so_gifts: () => left.has('so_gifts') } })
  ends.push(() => features.reset())
  const manager = startLogin([rule('so_shop', 0, 1), rule('so_gifts', 0, 1)])
  player(5)
  manager.triggerByOpenEquip()
  reported = []
  left.delete('so_shop')
  manager.closeOffers()
  manager.triggerByOpenEquip()
  expect(reported).toEqual(['-so_shop'])
  expect(manager.isOpenById('so_shop')).toBe(false)
  expect(manager.isOpenById('so_gifts')).toBe(true)
})
