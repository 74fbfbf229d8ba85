import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PickManager } from '../../combat/picking/PickManager'
import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import * as stock from '../../items/things/stock'
import { MapManager } from '../../world/map/MapManager'
import { SelfData } from '../../world/player/SelfData'
import { TaskManager } from './TaskManager'
import { setTasks, taskRow } from './tasks.fixture'

vi.mock('../../items/things/stock', { spy: true })

let self: SelfData
let ways: ReturnType<typeof vi.spyOn>

beforeEach(() => {
  GameAPI.selfData = self = new SelfData()
  ways = vi.spyOn(CmdUtils, 'doCmd').mockReturnValue()
  vi.spyOn(PickManager, 'isNeedPickItem').mockReturnValue(false)
  vi.mocked(stock.getLeftBagNum).mockReturnValue(5)
  vi.spyOn(MapManager.getInstance(), 'isFuBen').mockReturnValue(false)
  TaskManager.autoStatus = false
  setTasks(taskRow('TZ001', { docmd: ['goto'], commitcmd1: ['open'], rmap: 'm9', relayNpcId: 'elder' }))
  TaskManager.addTaskById('TZ001')
  TaskManager.autoStatus = true
})
afterEach(() => {
  GameAPI.selfData = null
  TaskManager.autoStatus = true
  vi.restoreAllMocks()
})

test('the main task goes on by itself, unless something speaks against it', () => {
  const begins = () => {
    ways.mockClear()
    TaskManager.beginAutoMainTask()
    return ways.mock.calls.length === 1
  }
  expect(begins()).toBe(true)
  self.level = 150
  expect(begins()).toBe(false)
  self.level = 149
  TaskManager.autoStatus = false
  expect(begins()).toBe(false)
  TaskManager.autoStatus = true
  const task = TaskManager.getMainTask()
  if (task) task.status = 3
  expect(begins()).toBe(false)
  if (task) task.status = 1
  vi.mocked(MapManager.getInstance().isFuBen).mockReturnValue(true)
  expect(begins()).toBe(false)
  if (task) task.config = { ...task.config, commitcmd1: ['leavemap'] }
  expect(begins()).toBe(true)
})

test('what lies about is picked up first, if there is room for it', () => {
  vi.mocked(PickManager.isNeedPickItem).mockReturnValue(true)
  TaskManager.beginAutoMainTask()
  expect([ways.mock.calls.length, self.targetCmd]).toEqual([0, { cmd: 'autodomaintask' }])
  vi.mocked(stock.getLeftBagNum).mockReturnValue(0)
  TaskManager.beginAutoMainTask()
  expect(ways).toHaveBeenCalledWith(['goto'])
})

test('the player knows when it heads for whom the main task ends at', () => {
  const npcs = ['elder', 'smith'].map(id => [id, { id }])
  DataManager.setTable('NpcCfg', npcs as never)
  const heads = (cmd: string, pars: string, targetId: string | null = null) => {
    Object.assign(self, { targetCmd: { cmd, pars }, targetId })
    return TaskManager.checkIsMainTaskNpc()
  }
  expect([heads('npc', 'elder'), heads('npc', 'smith', 'elder'), heads('autofight', 'elder')]).toEqual([
    true,
    false,
    false,
  ])
  expect(heads('autofight', '', 'elder')).toBe(true)
})
