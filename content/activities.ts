// The activities that make the first days of a server worth coming back, and those that come again. What one gets is
// told in minutes of play, at the level that whoever gets it has by then.

import type { OpenSvrActiveRow, SubActiveRow } from '../src/activities/tables'
import { Active_Type, ActivityConst } from '../src/config/enums'
import { PANEL_ID } from '../src/ui/panels/PANEL_ID'
import { boxOf, gearTier, potionAt } from './drops'
import { materials } from './materials'
import { coins } from './progression'
import { type SystemId, systems } from './systems'

type Thing = [item: string, count: number]

/** What it takes, the level of whoever has come so far, and the minutes of play that it is worth. */
interface Step {
  target: number
  level: number
  minutes: number
  more?: Thing[]
}
interface Plan {
  id: string
  name: string
  desc: string
  /** What its rewards count, by the name that the server has for it, and how one reads that. */
  asks: string
  each: string
  /** Each day anew. */
  isDaily?: boolean
  when: Pick<OpenSvrActiveRow, 'type' | 'showTime' | 'endTime' | 'hfshow' | 'weekdays'>
  steps: Step[]
}

const [LESSON, PURSE, REVIVAL, ROOM] = ['290601', '290701', '20021', '290801']
const BOUND = '280101'

/** The material of the newest system that is open at a level, for an hour or so of growing. */
function materialFor(level: number): Thing[] {
  const open = (Object.keys(materials) as SystemId[]).filter(
    id => systems[id].built && systems[id].opens <= level,
  )
  const newest = open.sort((a, b) => systems[b].opens - systems[a].opens)[0]
  const material = newest && materials[newest]
  return material ? [[material.id, 10]] : []
}
const box = (level: number): Thing => [boxOf(gearTier(level)), 1]

const rewardOf = ({ level, minutes, more = [] }: Step): Thing[] => [[BOUND, coins(minutes, level)], ...more]

/** From a day of a server that was never merged on, for so many days. */
const days = (from: number, count: number): Plan['when'] => ({
  ...{ type: Active_Type.openSvr, showTime: from, endTime: count * 24, hfshow: 1 },
})

const plans: Plan[] = [
  {
    ...{ id: 'kf_chongji', name: '冲级豪礼', asks: 'level', each: '等级达到%s级' },
    desc: '新区初开，仙路方启。等级每上一层楼，便有一份厚礼相赠。',
    when: days(1, 7),
    steps: [
      { target: 15, level: 15, minutes: 5, more: [[potionAt(15), 20]] },
      { target: 20, level: 20, minutes: 6, more: [[LESSON, 1], box(10)] },
      {
        target: 30,
        level: 30,
        minutes: 8,
        more: [
          [LESSON, 2],
          [ROOM, 1],
        ],
      },
      { target: 40, level: 40, minutes: 10, more: [...materialFor(40), box(30)] },
      {
        target: 50,
        level: 50,
        minutes: 12,
        more: [
          [LESSON, 3],
          [REVIVAL, 2],
        ],
      },
      { target: 60, level: 60, minutes: 15, more: [...materialFor(60), box(50)] },
      {
        target: 71,
        level: 71,
        minutes: 20,
        more: [
          [LESSON, 3],
          [ROOM, 1],
        ],
      },
      { target: 85, level: 85, minutes: 25, more: [...materialFor(85), box(80)] },
      { target: 100, level: 100, minutes: 40, more: [[LESSON, 5], box(90)] },
    ],
  },
]

export const activityRows: OpenSvrActiveRow[] = plans.map(({ id, name, desc, when }, i) => ({
  ...{ id, hdId: ActivityConst.ACTIVITY_ID, activeName: name, desc, index: i + 1 },
  ...{ openType: 0, openPars: [1], activeType: 1, viewId: PANEL_ID.LeijiChongZhiView },
  ...when,
}))

export const activityRewards = (isOpera: boolean): SubActiveRow[] =>
  plans
    .filter(({ when }) => (when.type === Active_Type.operaActive) === isOpera)
    .flatMap(({ id, asks, each, isDaily, steps }) =>
      steps.map((step, i) => ({
        ...{ pid: id, id: `${id}_${i + 1}`, index: i + 1, desc: each },
        ...{ conditionMagic: asks, conditionMagicPars: [[step.target]], awardMagicPars: rewardOf(step) },
        ...(isDaily && { personDayCount: 1 }),
      })),
    )
void PURSE
