import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { useFeatures } from '../../core/features.fixture'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { TishengManager } from '../hints/TishengManager'
import { SysOpenManager } from '../systems/SysOpenManager'
import type { RedDot } from './RedDot'
import { RedPointId } from './RedPointId'
import { RedPointManager } from './RedPointManager'

/** The reported dots; a minus means that the dot is off. */
const reported: string[] = []
/** The dots with something to do; for dots of activities, followed by the id of the activity. */
const due = new Set<string>()
/** Whether all systems are open. */
let isOpen = true
/** A dot that is lit while `due` has its name. The check of "broken" fails. */
const dot = (name: string, fields: Omit<RedDot, 'isDue'> = {}): RedDot => ({
  ...fields,
  isDue(activity = '') {
    if (name === 'broken') throw new Error(name)
    return due.has(name + activity)
  },
})

useFeatures(
  feature({
    redDots: {
      mail: dot('mail', { events: ['CLIENT_INIT_OVER'] }),
      qianghua: dot('qianghua', { system: 'so_qianghua', items: () => [101, '102'] }),
      zhuansheng: dot('zhuansheng', { attributes: [ATT.net_level] }),
      petUp: dot('petUp', { money: true }),
      wing: dot('wing', { bag: true, hint: 'so_chibang' }),
      huodong: dot('huodong'),
      baoshi: dot('broken'),
    },
  }),
)

const emit = EventUtils.instance.emit.bind(EventUtils.instance)
const takeReported = () => reported.splice(0)
const manager = () => RedPointManager.getInstance()
const changeItem = (id: string) =>
  emit(EventType.ITEM_CHANGE, { [id]: { itemId: id, posX: 0, action: 0, count: 1 } })
const changeCoins = () => emit(EventType.ATTR_CHANGE, { [ATT.attr_money]: { newValue: 2, oldValue: 1 } })
function pass(seconds: number): void {
  vi.advanceTimersByTime(seconds * 1000)
  ServerTimeUtils.onFrame(seconds)
  TimeManager.instance.onFrame(seconds)
}

let stopListening: () => void
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date', 'performance'] })
  useGameTables()
  vi.spyOn(SysOpenManager.instance, 'isOpenById').mockImplementation(() => isOpen)
  vi.spyOn(GameUtils, 'reportError').mockReturnValue()
  isOpen = true
  due.clear()
  stopListening = EventUtils.instance.on(EventType.RED_POINT_CHANGE, ({ id, isShow, param = '' }) =>
    reported.push(`${isShow ? '' : '-'}${RedPointId[Number(id)]}${param}`),
  )
  // the last change of coins was long ago
  pass(5)
  manager().initData()
  takeReported()
})
afterEach(() => {
  stopListening()
  RedPointManager.destroyInstance()
  vi.useRealTimers()
})

test('a dot is checked after changes that matter to it, and only then', () => {
  due.add('qianghua')
  changeItem('102')
  expect(takeReported()).toEqual(['qianghua'])
  changeItem('103')
  emit(EventType.ATTR_CHANGE, { [ATT.net_level]: { newValue: 2, oldValue: 1 } })
  emit(EventType.CLIENT_INIT_OVER)
  expect(takeReported()).toEqual(['-zhuansheng', '-mail'])
  // the button of this system also shows the dot
  emit(EventType.SYSTEM_OPEN, { id: 'so_zhuzao' } as never)
  expect(takeReported()).toEqual(['qianghua'])
  // the dot belongs to this system
  emit(EventType.SYSTEM_OPEN, { id: 'so_qianghua' } as never)
  expect(takeReported()).toEqual(['qianghua'])
  emit(EventType.SYSTEM_OPEN, { id: 'so_nothing' } as never)
  expect(takeReported()).toEqual([])
  // at midnight all dots are checked, since yesterday's rewards may be gone
  emit(EventType.DAY_UPDATE)
  // all but the one whose check fails
  expect(takeReported()).toHaveLength(6)
})

test('a system’s button shows the dots that name it, and those of things behind it', () => {
  const dots = (system: string) => RedPointManager.dotsOf(system).map(id => RedPointId[id])
  expect(dots('so_qianghua')).toEqual(['qianghua'])
  expect(dots('so_zhuzao')).toContain('qianghua')
  expect(dots('so_nothing')).toEqual([])
})

test('a lit dot adds its hint about improvements, and removes it when it goes out', () => {
  const show = vi.spyOn(TishengManager, 'showTisheng').mockReturnValue()
  due.add('wing')
  manager().checkRedPointById(RedPointId.wing)
  due.clear()
  manager().checkRedPointById(RedPointId.wing)
  expect(show.mock.calls).toEqual([
    ['so_chibang', true],
    ['so_chibang', false],
  ])
})

test('a change of an activity checks its own dot', () => {
  emit(EventType.ACTIVE_STATUS_CHANGE, { id: 'kf_sc', status: 1 })
  expect(takeReported()).toEqual(['-huodongkf_sc'])
  due.add('huodongkf_sc')
  manager().checkRedPointById(RedPointId.huodong, { mainId: 'kf_sc' })
  expect(takeReported()).toEqual(['huodongkf_sc'])
})

test('a closed system has no lit dot, and a dot whose check fails keeps its state', () => {
  due.add('qianghua')
  isOpen = false
  const { qianghua, zuoqi, baoshi } = RedPointId
  // the first check of all dots has already failed for one
  const reportError = vi.mocked(GameUtils.reportError).mockClear()
  manager().checkRedPointById(qianghua)
  expect(takeReported()).toEqual(['-qianghua'])
  // no feature has this dot
  manager().checkRedPointById(zuoqi)
  expect(reportError).not.toHaveBeenCalled()
  // its check fails
  manager().checkRedPointById(baoshi)
  expect(reportError).toHaveBeenCalledTimes(1)
  expect(takeReported()).toEqual([])
})

test('changes of coins are checked at once after a pause, otherwise together once they stop', () => {
  changeCoins()
  expect(takeReported()).toEqual(['-petUp'])
  for (let i = 0; i < 4; i++) {
    pass(0.5)
    changeCoins()
  }
  expect(takeReported()).toEqual([])
  pass(1)
  expect(takeReported()).toEqual(['-petUp'])
  // twenty changes aren't kept waiting
  for (let i = 0; i < 20; i++) changeCoins()
  expect(takeReported()).toEqual(['-petUp'])
  pass(2)
  expect(takeReported()).toEqual([])
})

test('changes of the bag are checked together, a second after the first one', () => {
  changeItem('1')
  pass(0.6)
  changeItem('2')
  expect(takeReported()).toEqual([])
  pass(0.5)
  expect(takeReported()).toEqual(['-wing'])
  // twenty changes aren't kept waiting
  for (let i = 0; i < 20; i++) emit(EventType.ITEM_CHANGE)
  expect(takeReported()).toEqual(['-wing'])
  pass(2)
  expect(takeReported()).toEqual([])
})
