import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { JOB } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import { SelfData } from '../../world/player/SelfData'
import type { TaskRow } from '../tables'
import { TaskManager } from './TaskManager'
import { TASK_STATUS, TASK_TYPE } from './taskConst'
import { ACCEPTED, COMPLETE, taskRow } from './tasks.fixture'

beforeEach(() => {
  GameAPI.selfData = new SelfData()
  GameAPI.selfData.curMapId = 'm1'
  const name = (id: string, text: string) => [[id, { id, name: text }]] as never
  DataManager.setTable('MonsterCfg', name('wolf', '野狼'))
  DataManager.setTable('CollectCfg', name('herb', '灵草'))
  DataManager.setTable('NpcCfg', name('elder', '城主'))
  DataManager.setTable('MapCfg', name('m2', '幽冥洞'))
})
afterEach(() => {
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

type Pars = TaskRow['finishConditionPars']
// Each condition has its parameters in another order. Those that its text doesn't show are 0 or "x" here. The progress
// is a list with a number for each condition, or just a number.
test.each<[condition: string, Pars, desc: string, progress: number | number[], text: string]>([
  ['killMons', ['wolf', 10], '击败%s（%s/%s）', [3], '击败野狼（3/10）'],
  ['f_CollectItem', [0, 5, 0, 'herb'], '采集%s %s/%s', 2, '采集灵草 2/5'],
  ['f_IntoMap', [0, 'm2'], '前往%s', 0, '前往幽冥洞'],
  // without its second parameter, the needed number is 1
  ['f_SumRecycle', [7], '回收 %s/%s', 0, '回收 0/1'],
  ['f_FinishTaskAllNum', ['x', 'a', 'b'], '%s/%s', [1], '1/2'],
  ['f_RingPutOnEquip', [0, 'a#b#c'], '%s/%s', 0, '0/3'],
  ['f_KuafuBaGuaCount', [9], '还差%s次', [4], '还差5次'],
  // a condition without a rule of its own
  ['levelUp', [12], '升到%d级', 0, '升到0级'],
  // the progress of several conditions is shown as a list
  ['levelUp', [12], '%s/%s', [1, 2], '1,2/12'],
])(
  'the text of a task with the condition %s contains the names and the progress',
  (finishCondition, finishConditionPars, desc, count, text) => {
    const row = taskRow('t', { finishCondition, finishConditionPars, desc })
    expect(TaskManager.getTaskText(row, ACCEPTED, count)).toBe(text)
  },
)

test('a task has other texts and commands on its own map, and leads to the NPC when it is finished', () => {
  const row = taskRow('t', {
    desc: 'go',
    completeDesc: '回复%s',
    docmd: ['goto', 'm2'],
    relayNpcId: 'elder',
    rmap: 'm2',
    other: 'here',
    other2: 'leave',
    docmd1: ['autofight'],
    commitcmd1: ['leavemap'],
  })
  const textAndCommand = (status: number) => [
    TaskManager.getTaskText(row, status),
    TaskManager.getTaskCmd({ id: 't', config: row, status, count: [] }),
  ]
  expect(textAndCommand(ACCEPTED)).toEqual(['go', ['goto', 'm2']])
  expect(textAndCommand(COMPLETE)).toEqual(['回复城主', ['npc', 'elder']])
  GameAPI.me.curMapId = 'm2'
  expect(textAndCommand(ACCEPTED)).toEqual(['here', ['autofight']])
  expect(textAndCommand(COMPLETE)).toEqual(['leave', ['leavemap']])
})

test('a task that isn’t accepted yet, or is for recycling, has no text', () => {
  const row = taskRow('t', { desc: 'go' })
  expect(TaskManager.getTaskText(row, ACCEPTED)).toBe('go')
  expect(TaskManager.getTaskText(row, TASK_STATUS.TASK_STATE_CAN_ACCEPT)).toBe('')
  expect(TaskManager.getTaskText({ ...row, type: TASK_TYPE.TASK_RECYCLE }, ACCEPTED)).toBe('')
})

test('a task that only its page leads to has no command until it is done', () => {
  const config = taskRow('t', { taskQuickWay: 1, docmd: ['open', 'X'], commitcmd: ['committask'] })
  const commandFor = (status: number) => TaskManager.getTaskCmd({ id: 't', config, status, count: [] })
  // before it is accepted, its command leads to where that is done
  expect(commandFor(TASK_STATUS.TASK_STATE_CAN_ACCEPT)).toEqual(['open', 'X'])
  expect(commandFor(ACCEPTED)).toBeUndefined()
  expect(commandFor(COMPLETE)).toEqual(['committask'])
  // a row without the player's status
  expect(TaskManager.getTaskCmd(config)).toBeUndefined()
})

test('the rewards contain the item for the player’s job, and leave out experience', () => {
  const rewards: [kind: string, pars: (string | number)[]][] = [
    ['e_AddExp', [500]],
    ['e_AddItem', ['a', '2']],
    // an item for each job; the second one is the mage's
    ['e_AddVocationItem', ['x#y#z', 1]],
    ['e_AddItem_Vocation', ['p&q&r', 1]],
    ['e_AddGold', [5]],
    ['e_Money', [7]],
  ]
  const kinds = rewards.map(([kind]) => kind)
  const pars = rewards.map(([, values]) => values)
  expect(TaskManager.getRewardItems(kinds, pars, JOB.FASHI)).toEqual([
    { id: 'a', count: 2 },
    { id: 'y', count: 1 },
    { id: 'q', count: 1 },
    { id: FAKE_ITEM.GOLD, count: 5 },
    { id: FAKE_ITEM.MONEY_BIND, count: 7 },
  ])
})
