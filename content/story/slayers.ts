// The demon slayers (屠龙): a chapter for each hunting ground, whose last step is the ground's boss.

import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { TASK_TYPE } from '../../src/tasks/records/taskConst'
import type { ChapterRow, TaskRow } from '../../src/tasks/tables'
import { boxOf } from '../drops'
import { grounds, type PlacedGround, tierOf } from '../grounds'
import { ITEM } from '../items/ids'
import { coins } from '../progression'
import { gather, kill, killBoss, killElite } from './tell'

interface Step {
  name: string
  tasks: Partial<TaskRow>[]
  rewards: (readonly [id: string, count: number])[]
}

/** The steps of a ground's chapter. Each is named after its target. */
function stepsOf(ground: PlacedGround): Step[] {
  const { map, from, monsters, elite, boss } = ground
  const names = monsters.map(({ name }) => name)
  const killTask = (kind: number, count: number) => ({
    ...kill(map, kind, count),
    completeDesc: `已击败${names[kind]}`,
  })
  const [first = '', , third = ''] = names
  // for the middle of the ground's levels
  const coinsFor = (minutes: number) => [FAKE_ITEM.MONEY_BIND, coins(minutes, from + 4)] as const
  return [
    {
      name: first,
      tasks: [killTask(0, 30), killTask(1, 30)],
      rewards: [coinsFor(12), [ITEM.insightPill, 1]],
    },
    {
      name: third,
      tasks: [killTask(2, 40), { ...gather(map, 4), completeDesc: '已采集完毕' }],
      rewards: [coinsFor(12), [ITEM.spiritPearl, 2]],
    },
    {
      name: elite.name,
      tasks: [killTask(3, 40), { ...killElite(map), completeDesc: `已击败${elite.name}` }],
      rewards: [coinsFor(15), [ITEM.insightPill, 2]],
    },
    {
      name: boss.name,
      tasks: [{ ...killBoss(map), completeDesc: `已击败${boss.name}` }],
      rewards: [coinsFor(20), [FAKE_ITEM.GOLD_BIND, 10], [boxOf(tierOf(ground)), 1]],
    },
  ]
}

/**
 * The level of the ground for the first chapter. Characters save the numbers of their chapters, so no earlier one can
 * be added.
 */
const FIRST_GROUND_LEVEL = 41

const chapters = grounds
  .filter(({ from }) => from >= FIRST_GROUND_LEVEL)
  .map((ground, i) => ({ type: i + 1, name: ground.name, steps: stepsOf(ground) }))

const taskId = (type: number, type2: number, index: number): string => `TL${type}_${type2}_${index + 1}`

export const slayerTasks: TaskRow[] = chapters.flatMap(({ type, name, steps }) =>
  steps.flatMap(({ tasks }, step) =>
    tasks.map((task, n) => ({
      id: taskId(type, step + 1, n),
      type: TASK_TYPE.TASK_TULONG,
      name,
      desc: '',
      finishCondition: '',
      finishConditionPars: [],
      finishResult: [],
      finishResultPars: [],
      ...task,
    })),
  ),
)

export const slayerSteps: ChapterRow[] = chapters.flatMap(({ type, name, steps }) =>
  steps.map(({ name: name2, tasks, rewards }, step) => ({
    id: `${type}_${step + 1}`,
    type,
    name,
    type2: step + 1,
    name2,
    rewards,
    taskIds: tasks.map((_, n) => taskId(type, step + 1, n)),
  })),
)
