import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { features } from '../../core/features'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { activeManager } from '../../needs/activeManager'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { Pfconst } from '../../platform/channel/Pfconst'
import { TASK_STATUS } from '../../tasks/records/taskConst'
import { MsgManager } from '../../ui/notices/MsgManager'
import { mayFollow } from '../../ui/panels/windows'
import { SelfData } from '../../world/player/SelfData'
import type { SysOpenRow, SysStayRow } from '../tables'
import { OpenType } from './openRules'
import { SysOpenManager } from './SysOpenManager'

/** The reported changes, as "+so_x" and "-so_x". */
let reported: string[]
/** The day since the server's opening. */
let day: number
/** Functions that run after each test. */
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

const { LEVEL } = OpenType
/** A system with its rule. `OpenType` lists the parameters of each rule. */
const rule = (id: string, openType: number, ...openPars: number[]): SysOpenRow => ({
  id,
  name: id,
  openType,
  openPars,
})
/** Gives the player a level and attributes. */
const player = (level: number, values: Partial<Record<ATT, unknown>> = {}): void => {
  GameAPI.me.level = level
  for (const [att, value] of Object.entries(values)) GameAPI.setPlayerValue(Number(att), value)
}
interface LoginOptions {
  /** The buttons that stay in folded rows. */
  stay?: SysStayRow[]
  /** The systems that are blocked in some editions: "system;edition,edition#system;edition". */
  blocked?: string
}
/** Starts a login in a game with these systems. */
function startLogin(rows: SysOpenRow[], { stay = [], blocked = '' }: LoginOptions = {}): SysOpenManager {
  DataManager.setTable(
    'SysOpenCfg',
    rows.map(row => [row.id, row]),
  )
  DataManager.setTable(
    'SysStayCfg',
    stay.map(row => [row.id, row]),
  )
  DataManager.setTable('ConstCfg', [['sysOpenBlock', { id: 'sysOpenBlock', value: blocked }]])
  SysOpenManager.destroyInstace()
  SysOpenManager.instance.init()
  return SysOpenManager.instance
}
const idsOf = (rows: readonly SysOpenRow[]) => rows.map(({ id }) => id)

/** An open type without a rule. */
const NO_RULE: number = 5

/** The circumstances of the player: level 1 on the first day, if nothing else is said, and his attributes. */
type Circumstances = { level?: number; today?: number } & Partial<Record<ATT, number>>

// the rule, its parameters (see `OpenType`), and whether it is met in these circumstances
test.each<[rule: keyof typeof OpenType, pars: number[], Circumstances, opens: boolean]>([
  ['LEVEL', [50], { level: 50 }, true],
  ['LEVEL', [50], { level: 49 }, false],
  ['LEVEL', [50], { level: 88, [ATT.openedLevel]: 49 }, false],
  ['FROM_DAY', [3, 20], { level: 20, today: 3 }, true],
  ['FROM_DAY', [3, 20], { level: 20, today: 2 }, false],
  ['UNTIL_DAY', [3], { today: 3 }, true],
  ['UNTIL_DAY', [3], { today: 4 }, false],
  ['GUILD', [1], { level: 99, today: 9 }, false],
  ['VIP', [4], { [ATT.net_vip]: 4 }, true],
  ['PAYMENTS', [1, 100], { [ATT.attr_ZRMB]: 100 }, true],
  // these are compared in yuan, though the attribute is in cents
  ['PAYMENTS_OR_VIP', [1, 100, 5], { [ATT.attr_ZRMB]: 9999 }, false],
  ['PAYMENTS_OR_VIP', [1, 100, 5], { [ATT.attr_ZRMB]: 10_000 }, true],
  ['PAYMENTS_OR_VIP', [1, 100, 5], { [ATT.net_vip]: 5 }, true],
  // without a VIP level in the row, none is high enough
  ['PAYMENTS_OR_VIP', [1, 100], { [ATT.net_vip]: 5 }, false],
  ['BETWEEN_DAYS', [2, 4, 10], { level: 10, today: 5 }, false],
  ['BETWEEN_LEVELS', [0, 10, 20], { level: 19 }, true],
  ['BETWEEN_LEVELS', [0, 10, 20], { level: 20 }, false],
  ['REBIRTHS', [1, 2], { [ATT.net_zslevel]: 2 }, true],
  ['SOUL', [1, 5, 3], { level: 5, [ATT.net_yuanshen_lv]: 2 }, false],
  ['LEVEL_AND_REBIRTHS', [1, 5, 3], { level: 5, [ATT.net_zslevel]: 3 }, true],
])('the rule %s with %j in the circumstances %j: %s', (type, pars, circumstances, opens) => {
  const { level = 1, today = 1, ...attributes } = circumstances
  day = today
  player(level, attributes)
  expect(startLogin([rule('so_x', OpenType[type], ...pars)]).isOpenById('so_x')).toBe(opens)
})

test('a system whose type has no rule stays closed', () => {
  player(999)
  expect(startLogin([rule('so_x', NO_RULE)]).isOpenById('so_x')).toBe(false)
})

test('rewards for the first payment open with it, and the offer of cards closes when the player has all', () => {
  const [REWARDS, CARDS] = ['so_firstrecharge', 'so_zanzhu'] as const
  // no level opens this one, only an attribute
  const GIFTS = 'so_chaozhigift'
  const rows = [REWARDS, CARDS, GIFTS].map(id => rule(id, LEVEL, 1))
  player(9)
  expect(idsOf(startLogin(rows).getOpenedData())).toEqual([CARDS])
  player(9, {
    [ATT.attr_ZRMB]: 1,
    [ATT.attr_huangjin_vip]: 1,
    [ATT.attr_zuanshi_vip]: 1,
    [ATT.attr_wangzhe_vip]: 1,
  })
  expect(idsOf(startLogin(rows).getOpenedData())).toEqual([REWARDS])
})

test('an attribute can open a system, whatever its rule says', () => {
  const holyBeasts = { ...rule('so_holy', NO_RULE), openEquip: 'shengShouOpen' } as const
  player(9, { [ATT.shengShouOpen]: 1 })
  expect(idsOf(startLogin([holyBeasts]).getOpenedData())).toEqual(['so_holy'])
})

test('a new level opens the systems that wait for it, and reports each once', () => {
  player(49)
  const systems = startLogin([
    { ...rule('so_last', LEVEL, 50), sortIndex: 9 },
    { ...rule('so_first', LEVEL, 50), sortIndex: 1 },
    rule('so_next_level', LEVEL, 51),
    rule('so_next_day', OpenType.FROM_DAY, 2, 50),
  ])
  player(50)
  systems.triggerByLv(50)
  systems.triggerByLv(50)
  expect(reported).toEqual(['+so_first', '+so_last'])
  expect(systems.checkSysHasOpened('so_last')).toBe(true)
  expect(systems.getOpenDataById('so_next_level')).toBeNull()
  day = 2
  systems.triggerByOpenDay()
  expect(reported.slice(2)).toEqual(['+so_next_day'])
})

test('systems for fights against gods and demons open on a new day', () => {
  GameAPI.me.verediInfo = { vereDiLevel: 5 } as SelfData['verediInfo']
  vi.spyOn(activeManager, 'smtouziIsShow').mockReturnValue([{ id: 'plan', until: '' }])
  const systems = startLogin([
    rule('so_plans', OpenType.INVESTMENTS, 2, 5),
    rule('so_fights', OpenType.GODS_AND_DEMONS, 2, 5),
  ])
  day = 2
  systems.triggerByOpenDay()
  expect(reported).toEqual(['+so_plans', '+so_fights'])
})

test('systems open when their task is accepted or finished', () => {
  const systems = startLogin([
    { ...rule('so_finished', OpenType.TASK_FINISHED), openPars: ['TZ005'] },
    { ...rule('so_accepted', OpenType.TASK_ACCEPTED), openPars: ['TZ005'] },
  ])
  const { TASK_STATE_ACCEPTED, TASK_STATE_PASSED } = TASK_STATUS
  GameAPI.me.tasks.set('TZ005', { id: 'TZ005', status: TASK_STATE_ACCEPTED, config: {}, count: [] })
  systems.triggerByTask('TZ005', TASK_STATE_ACCEPTED)
  GameAPI.me.finishTaskList.set('TZ005', true)
  systems.triggerByTask('TZ005', TASK_STATE_PASSED)
  expect(reported).toEqual(['+so_accepted', '+so_finished'])
})

test('an activity opens one of its systems at a time, and closes it', () => {
  // the activity doesn't count as running yet, which `triggerByActivity` ignores
  const open = vi.spyOn(activeManager, 'activeIsOpen').mockReturnValue(false)
  const systems = startLogin([
    { ...rule('so_a', LEVEL, 0), activityId: 'hd1' },
    { ...rule('so_b', LEVEL, 0), activityId: 'hd1' },
  ])
  expect(systems.triggerByActivity('hd1')?.id).toBe('so_a')
  expect(systems.triggerByActivity('hd1')?.id).toBe('so_b')
  expect(systems.triggerByActivity('hd1')).toBeNull()
  expect(systems.isOpenById('so_a')).toBe(false)
  open.mockReturnValue(true)
  expect(systems.isOpenById('so_a')).toBe(true)
  // this closes one system, and reports whether there was one
  expect(systems.closeByActivity('hd1')).toBe(true)
  expect(systems.closeByActivity('hd2')).toBe(false)
  expect(reported).toEqual(['+so_a', '+so_b', '-so_a'])
})

test('systems opened by a guild or game master stay open until they are closed, or until the next login', () => {
  const rows = [rule('so_guild', OpenType.GUILD, 3), rule('so_level', LEVEL, 99)]
  // game masters may also see what their edition blocks
  const systems = startLogin(rows, { blocked: 'so_level;p1' })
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

test('a system can be blocked in an edition, even if an attribute would open it', () => {
  Pfconst.pid = 'p2'
  player(9, { [ATT.shengShouOpen]: 1 })
  const row = { ...rule('so_x', LEVEL, 1), openEquip: 'shengShouOpen' } as const
  const systems = startLogin([row], { blocked: '#so_y;p2#so_x;p1,p2' })
  expect(systems.isOpenById('so_x')).toBe(false)
  Pfconst.pid = 'p3'
  expect(systems.isOpenById('so_x')).toBe(true)
})

test('a listener may close and open systems while others are being checked', () => {
  const systems = startLogin([rule('so_a', LEVEL, 5), rule('so_b', LEVEL, 5)])
  const end = EventUtils.instance.on(EventType.SYSTEM_OPEN, row => {
    if (row.id !== 'so_a') return
    systems.sysClose('so_b')
    // this opens "so_b", and the check that is still running must not open it a second time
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
  // before the login nothing is refused
  expect(new SysOpenManager().checkIsOpen('BagPanel')).toBe(true)
  player(9)
  const systems = startLogin([
    { ...rule('so_bag', LEVEL, 1), cmd: ['open', 'BagPanel'] },
    { ...rule('so_store', LEVEL, 99), cmd: ['open', 'BagPanel', '2'], desc: 'e_store' },
    { ...rule('so_child', LEVEL, 1), cmd: ['show', 'WingPanel', 3], parentId: 'so_store' },
  ])
  expect(systems.checkIsOpen('BagPanel')).toBe(true)
  expect(systems.checkIsOpen('BagPanel', { tab: 2, tellsWhy: true })).toBe(false)
  expect(systems.checkIsOpen('BagPanel', { tab: { par1: '2' } })).toBe(false)
  // a tab without a system of its own is open with its panel
  expect(systems.checkIsOpen('BagPanel', { tab: { tab: 7 } })).toBe(true)
  // this panel belongs to the parent of its system
  expect(systems.checkIsOpen('WingPanel')).toBe(false)
  expect(systems.checkIsOpen('NobodysPanel', { tab: 1 })).toBe(true)
  expect(show.mock.calls.splice(0)).toEqual([['e_store']])
  // a link to it is only followed once it is open, however it names the tab
  vi.spyOn(sysOpenManager, 'checkIsOpen').mockImplementation((...question) =>
    systems.checkIsOpen(...question),
  )
  const isFollowed = (tab: string) => mayFollow(['show', 'BagPanel', tab])
  expect(['2', 'tab=2&sub=1', '7'].map(isFollowed)).toEqual([false, false, true])
  expect(show.mock.calls.splice(0)).toEqual([['e_store'], ['e_store']])
  // the player has the level, and only has to wait for his turn
  const say = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  player(120, { [ATT.openedLevel]: 50 })
  systems.checkIsOpen('BagPanel', { tab: 2, tellsWhy: true })
  expect(show.mock.calls).toEqual([])
  expect(say.mock.calls).toEqual([[expect.stringContaining('so_store即将开启')]])
})

test('a folded row keeps the buttons that are meant for the player’s level, day and edition', () => {
  player(10)
  const systems = [
    // the first row has the buttons f to a, from left to right
    ...['f', 'e', 'd', 'c', 'b', 'a'].map((id, colId) => ({ ...rule(id, LEVEL, 1), rowId: 1, colId })),
    { ...rule('in the second row', LEVEL, 1), rowId: 2, colId: 1 },
  ]
  /** The buttons that stay in the first row. `index` is their rank, and only the first four stay. */
  const staying = (...stay: (Partial<SysStayRow> & { id: string })[]) =>
    startLogin(systems, { stay: stay.map((row, index) => ({ index, minLv: 1, maxLv: 99, ...row })) })
      .getStayData(1)
      .map(({ id }) => id)
  const usual = ['c', 'd', 'e', 'f', 'b'].map(id => ({ id }))
  expect(staying({ id: 'in the second row' }, { id: 'a', minLv: 11 }, ...usual)).toEqual(['f', 'e', 'd', 'c'])
  // without a first day, the last one has no effect
  expect(staying({ id: 'a', minDay: 2, maxDay: 3 }, { id: 'b', maxDay: 0 })).toEqual(['b'])
  // an edition with buttons of its own shows only these
  Pfconst.pid = '7'
  expect(staying(...usual, { id: 'a', pids: [7] })).toEqual(['a'])
})

test('an offer that is used up closes its system for good', () => {
  const unused = new Set(['so_shop', 'so_gifts'])
  features.add({ offers: { so_shop: () => unused.has('so_shop'), so_gifts: () => unused.has('so_gifts') } })
  ends.push(() => features.reset())
  const manager = startLogin([rule('so_shop', LEVEL, 1), rule('so_gifts', LEVEL, 1)])
  player(5)
  const checkAllClosed = () => manager.triggerByOpenEquip()
  checkAllClosed()
  reported = []
  unused.delete('so_shop')
  manager.closeOffers()
  checkAllClosed()
  expect(reported).toEqual(['-so_shop'])
  expect(manager.isOpenById('so_shop')).toBe(false)
  expect(manager.isOpenById('so_gifts')).toBe(true)
})
