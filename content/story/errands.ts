// The daily tasks: three errands on the hunting ground for the player's level, and the loop task (除魔).

import { TASK_TYPE } from '../../src/tasks/records/taskConst'
import type { TaskRow } from '../../src/tasks/tables'
import { grounds, monsterId, type PlacedGround, tierOf } from '../grounds'
import { ITEM } from '../items/ids'
import { coins, exp } from '../progression'
import { gather, handInAt, kill, killElite, travelTo } from './tell'

/** The character levels from which they are offered: when the main task leaves some time for them. */
const DAILY_FROM = 31
const LOOP_FROM = 20
const FRENZY_FROM = 60
/** The number of loop tasks per day. */
export const LOOPS_PER_DAY = 10

/** A ground is for ten levels, beginning with `from`. Its rewards are computed for the middle of them. */
const LAST_LEVEL = 9
const MIDDLE_LEVEL = 4
/** The range of levels for the tasks of a ground. */
const levels = ({ from }: PlacedGround, minLevel: number) => ({
  needLv: Math.max(from, minLevel),
  mostLv: from + LAST_LEVEL,
})

interface Pay {
  /** The minutes of hunting that bring as much experience, and as many coins. */
  expMinutes: number
  coinMinutes: number
  item?: string
}
/** The reward of a task on a ground. */
const pay = (
  { from }: PlacedGround,
  { expMinutes, coinMinutes, item }: Pay,
): Pick<TaskRow, 'finishResult' | 'finishResultPars'> => ({
  finishResult: ['e_AddExp', 'e_AddBindMoney', ...(item ? ['e_AddItem'] : [])],
  finishResultPars: [
    [exp(expMinutes, from + MIDDLE_LEVEL)],
    [coins(coinMinutes, from + MIDDLE_LEVEL)],
    ...(item ? [[item, 1]] : []),
  ],
})

/** A task to kill any monsters of the ground's level or above. */
export const clear = ({ name, map, from, places }: PlacedGround, count: number): Partial<TaskRow> => {
  const [x = 0, y = 0] = places.hunts[0] ?? places.enter
  return {
    finishCondition: 'killSpecialTypeMonster',
    finishConditionPars: [count, from],
    desc: `清剿${name}的妖物（%s/%s）`,
    docmd: travelTo('gotofight', map, x, y),
  }
}

/** The three errands of a ground. Each is handed in by a tap on the task. */
const errandsOf = (ground: PlacedGround): TaskRow[] =>
  [
    {
      name: '清剿',
      task: clear(ground, 50),
      ...pay(ground, { expMinutes: 4, coinMinutes: 8, item: ITEM.spiritPearl }),
    },
    {
      name: '采办',
      task: gather(ground.map, 4),
      ...pay(ground, { expMinutes: 2, coinMinutes: 4, item: ITEM.spiritPearl }),
    },
    {
      name: '悬赏',
      task: killElite(ground.map),
      ...pay(ground, { expMinutes: 4, coinMinutes: 8, item: ITEM.revivalPearl }),
    },
  ].map(({ task, ...row }, i) => ({
    id: `RC${ground.map.slice(1)}${i + 1}`,
    type: TASK_TYPE.TASK_RICHANG,
    subType: tierOf(ground),
    typeName: '[每日]',
    flag: 'maiui_huoyue',
    order: 21 + i,
    desc: '',
    finishCondition: '',
    finishConditionPars: [],
    completeDesc: '点击领取奖励',
    commitcmd: ['committask'],
    ...row,
    ...task,
    ...levels(ground, DAILY_FROM),
  }))

/** The loop tasks of a ground: one for each kind of monster. They are handed in at the first NPC of the camp. */
const loopsOf = (ground: PlacedGround): TaskRow[] =>
  ground.monsters.map(({ name }, i) => ({
    id: `CM${ground.map.slice(1)}${i + 1}`,
    type: TASK_TYPE.TASK_CHUMO,
    typeName: '[除魔]',
    flag: 'maiui_tumo',
    name,
    order: 20,
    completeDesc: '找%s领赏',
    ...handInAt(`${ground.map}001`),
    resIds: [monsterId(ground, i)],
    ...kill(ground.map, i, 12),
    // most of the experience comes from the monsters themselves
    ...pay(ground, { expMinutes: 0.4, coinMinutes: 2.4 }),
    ...levels(ground, LOOP_FROM),
  }))

/** The entry in the task list that opens the window of the loop task. */
const entry: TaskRow = {
  id: 'chumo',
  type: TASK_TYPE.TASK_RICHANG,
  typeName: '[每日]',
  flag: 'maiui_tumo',
  name: '除魔',
  order: 20,
  needLv: LOOP_FROM,
  finishCondition: 'F_FinishTypeTask',
  finishConditionPars: [LOOPS_PER_DAY],
  desc: '今日除魔（%s/%s）',
  docmd: ['open', 'TaskLoopPanel'],
  completeDesc: '领取除魔大奖',
  commitcmd: ['open', 'TaskLoopPanel'],
  finishResult: [],
  finishResultPars: [],
}

/**
 * The entry in the task list that leads to the frenzy buff. It never ends, but is hidden while the player has the
 * buff.
 */
const frenzy: TaskRow = {
  id: 'kuangbao',
  type: TASK_TYPE.TASK_RICHANG,
  typeName: '[秘法]',
  flag: 'maiui_npc',
  name: '狂暴之力',
  needLv: FRENZY_FROM,
  finishCondition: 'F_FinishTypeTask',
  finishConditionPars: [1],
  desc: '激活后伤害大增',
  docmd: ['open', 'KuangBaoZhiLiPanel'],
  finishResult: [],
  finishResultPars: [],
}

const groundsFrom = (level: number) => grounds.filter(ground => ground.from + LAST_LEVEL >= level)
export const dailyTasks: TaskRow[] = [entry, frenzy, ...groundsFrom(DAILY_FROM).flatMap(errandsOf)]
export const loopTasks: TaskRow[] = groundsFrom(LOOP_FROM).flatMap(loopsOf)
