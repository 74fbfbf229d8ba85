import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { SelfData } from '../../world/player/SelfData'
import { auto } from './mainTask'
import { TaskManager } from './TaskManager'
import { TASK_STATUS, TASK_TYPE } from './taskConst'
import { ACCEPTED, COMPLETE, setTasks, taskRow } from './tasks.fixture'

const { TASK_STATE_PASSED: PASSED } = TASK_STATUS
/** The subtype of one of the two side tasks. */
const SUB_TYPE = 5

/** The emitted events: a short name of the event, the id of the task or NPC, and the last parameter, if any. */
let events: unknown[][]
/** The functions that end the listeners. */
let ends: (() => void)[]

beforeEach(() => {
  GameAPI.selfData = new SelfData()
  // the tasks of these tests lead the player nowhere
  auto.isOn = false
  events = []
  const { TASK_ADD, TASK_CHANGE, TASK_REMOVE, FRESH_NPC_FLAG, TASK_KILL_CHANGE } = EventType
  const { CHAO_JI_ZHANLING_TASK_REFRESH, SEVENDAYBEGOD_TASK_REFRESH } = EventType
  ends = [
    EventUtils.instance.on(TASK_ADD, ({ id }) => events.push(['add', id])),
    EventUtils.instance.on(TASK_CHANGE, ({ id }, isNew) => events.push(['change', id, isNew])),
    EventUtils.instance.on(TASK_REMOVE, (task, known) => events.push(['remove', task?.id, known !== null])),
    EventUtils.instance.on(FRESH_NPC_FLAG, (npc, status) => events.push(['npc', npc, status])),
    EventUtils.instance.on(TASK_KILL_CHANGE, id => events.push(['kills', id])),
    EventUtils.instance.on(CHAO_JI_ZHANLING_TASK_REFRESH, id => events.push(['pass', id])),
    EventUtils.instance.on(SEVENDAYBEGOD_TASK_REFRESH, id => events.push(['goal', id])),
  ]
  setTasks(
    taskRow('TZ001', { relayNpcId: 'elder' }),
    taskRow('TZ002', { relayNpcId: 'elder' }),
    taskRow('side', { type: TASK_TYPE.TASK_BRANCH, quality: 2 }),
    taskRow('side2', { type: TASK_TYPE.TASK_BRANCH, subType: SUB_TYPE, quality: 1 }),
    taskRow('pass', { type: TASK_TYPE.TASK_ZHANLING }),
    taskRow('goal', { type: TASK_TYPE.TASK_SEVENDAYGOD1 }),
    taskRow('kills', { type: TASK_TYPE.TASK_DAY_KILL }),
  )
})
afterEach(() => {
  for (const end of ends) end()
  GameAPI.selfData = null
  auto.isOn = true
  vi.restoreAllMocks()
})

const accept = (id: string, status = ACCEPTED) => TaskManager.addTask({ id, status, lasttime: 0 })

test('a login replaces all tasks, including those that the design tables no longer have', () => {
  accept('kills')
  TaskManager.initTask({
    finishTaskList: ['TZ001'],
    acceptTaskList: [
      { id: 'TZ002', status: ACCEPTED, lasttime: 0, list: [{ index: 1, count: 7 }] },
      { id: 'gone', status: ACCEPTED, lasttime: 0, list: [] },
    ],
  })
  expect([...GameAPI.me.tasks.keys()]).toEqual(['TZ002', 'gone'])
  expect(TaskManager.getTaskById('TZ002')?.count[1]).toBe(7)
  expect(TaskManager.getMainTask()?.id).toBe('TZ002')
  expect(TaskManager.getTaskStatus('TZ001')).toBe(PASSED)
  expect(TaskManager.getTaskStatus('TZ002')).toBe(ACCEPTED)
  // a task that the player doesn't have
  expect(TaskManager.getTaskStatus('side')).toBe(ACCEPTED)
})

test('each progress emits one event, and only a special one for tasks with a page of their own', () => {
  for (const id of ['side', 'pass']) accept(id)
  /** The events after a message about a task. Without a count, only its status may have changed. */
  const eventsOf = (id: string, status: number, count?: number) => {
    events = []
    TaskManager.updateTask({ id, status, index: count === undefined ? -1 : 0, count: count ?? 0 })
    return events
  }
  // nothing has changed
  expect(eventsOf('side', ACCEPTED)).toEqual([])
  expect(eventsOf('side', ACCEPTED, 0)).toEqual([])
  expect(eventsOf('unknown', COMPLETE, 1)).toEqual([])

  expect(eventsOf('side', ACCEPTED, 3)).toEqual([['change', 'side', false]])
  expect(eventsOf('side', ACCEPTED, 3)).toEqual([])
  expect(eventsOf('side', COMPLETE)).toEqual([
    ['change', 'side', true],
    ['npc', undefined, COMPLETE],
  ])
  expect(eventsOf('pass', COMPLETE, 1)).toEqual([
    ['pass', 'pass'],
    ['npc', undefined, COMPLETE],
  ])
})

test('a task that is handed in is removed, except for goals that a page continues to show', () => {
  const sent = vi.spyOn(NetAPI, 'sendMsgCallBack').mockReturnValue(undefined as never)
  for (const id of ['TZ002', 'side', 'goal', 'kills', 'pass']) accept(id, COMPLETE)
  // the second press comes before the answer to the first one
  for (const id of ['TZ002', 'side', 'side']) TaskManager.commitTask(TaskManager.getTaskById(id) as never)
  expect(sent.mock.calls).toEqual([
    [ProtoId.C_482, { id: 'TZ002' }, expect.anything()],
    [ProtoId.C_485, { id: 'side', type: TASK_TYPE.TASK_BRANCH }, expect.anything()],
  ])
  events = []
  TaskManager.finishTaskCallBack({ id: 'side' })
  for (const id of ['TZ002', 'goal', 'kills', 'pass']) TaskManager.submitTaskCallBack({ id })
  expect(events).toEqual([
    ['remove', 'side', true],
    ['npc', undefined, undefined],
    ['remove', 'TZ002', true],
    ['npc', 'elder', undefined],
    ['goal', 'goal'],
    ['kills', 'kills'],
    ['pass', 'pass'],
  ])
  expect([...GameAPI.me.tasks].map(([id, { status }]) => [id, status])).toEqual([['goal', PASSED]])
  expect(['side', 'TZ002', 'goal', 'kills', 'pass'].every(TaskManager.hasFinishTask)).toBe(true)
  // the next battle pass has the same tasks
  accept('pass')
  expect(TaskManager.hasFinishTask('pass')).toBe(false)
})

test('finished tasks are found by type and subtype, in the order of their quality if wanted', () => {
  for (const id of ['side', 'side2']) TaskManager.finishTaskCallBack({ id })
  const { TASK_BRANCH } = TASK_TYPE
  const sorted = TaskManager.getAllFinishTaskByType(TASK_BRANCH, undefined, true)
  expect(sorted.map(({ id }) => id)).toEqual(['side2', 'side'])
  expect(TaskManager.getAllFinishTaskByType(TASK_BRANCH, SUB_TYPE).map(({ id }) => id)).toEqual(['side2'])
})

test('a new main task can unlock features, except for the first one and unknown ones', () => {
  const opens = vi.spyOn(sysOpenManager, 'triggerByTask').mockReturnValue()
  for (const id of ['TZ001', 'side', 'gone', 'TZ002']) accept(id)
  expect(opens.mock.calls).toEqual([['TZ002', ACCEPTED]])
  expect(TaskManager.hasTask('gone')).toBe(false)
})

test('the current chapter step is the first one whose reward isn’t claimed, or the last one', () => {
  const rowOf = (chapter: number, step: number) => ({
    id: `${chapter}.${step}`,
    type: chapter,
    type2: step,
    name: `chapter ${chapter}`,
    name2: `step ${step}`,
    taskIds: [],
    rewards: [],
  })
  const steps = [rowOf(1, 1), rowOf(1, 2), rowOf(2, 1)]
  DataManager.setTable(
    'TaskTulong',
    steps.map(row => [row.id, row]),
  )
  expect(TaskManager.getTuLongCur()?.id).toBe('1.1')
  TaskManager.updateVerediReward([{ chapter: 1, step: 1 }])
  expect(TaskManager.getTuLongCur()?.id).toBe('1.2')
  TaskManager.updateVerediReward(steps.map(({ type, type2 }) => ({ chapter: type, step: type2 })))
  expect(TaskManager.getTuLongCur()?.id).toBe('2.1')
  expect(TaskManager.tulongTypes).toEqual([
    { type: 1, name: 'chapter 1' },
    { type: 2, name: 'chapter 2' },
  ])
})
