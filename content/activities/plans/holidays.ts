// Activities of the short holidays: May Day and the national day. Their wheel is in `wheels.ts`.
import { boundCharms, duringFestivals, insightPills, type Plan, purses, revivalPearls } from '../plan'

const when = duringFestivals('labour', 'national')

export default [
  {
    id: 'jr_denglu',
    name: '佳节同游',
    desc: '难得佳节，青石城里等你来。假日期间登录即可领礼。',
    picture: 'qiri',
    when,
    counter: 'loginDays',
    stepText: '假日期间登录%s天',
    steps: [
      [1, [purses(3), insightPills(1)]],
      [3, [purses(5), revivalPearls(2)]],
      [5, [purses(8), boundCharms(60)]],
    ],
  },
  {
    id: 'jr_liemo',
    name: '假日猎魔',
    desc: '假日人多，精英妖兽也多。每日猎魔可得赏赐，零时重新计数。',
    picture: 'monster',
    when,
    counter: 'eliteKills',
    stepText: '今日击败%s只精英妖兽',
    isDaily: true,
    steps: [
      [4, [purses(2)]],
      [10, [purses(3), insightPills(2)]],
    ],
  },
] satisfies Plan[]
