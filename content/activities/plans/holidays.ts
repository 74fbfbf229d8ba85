// The short holidays of the year: something for everybody who comes. Their wheel stands with the other wheels.
import { boundCharms, during, lessons, type Plan, purses, revivals } from '../plan'

const when = during('labour', 'national')

export default [
  {
    id: 'jr_denglu',
    name: '佳节同游',
    desc: '难得佳节，青石城里等你来。假日期间登录即可领礼。',
    picture: 'qiri',
    when,
    asks: 'loginDays',
    each: '假日期间登录%s天',
    steps: [
      [1, [purses(3), lessons(1)]],
      [3, [purses(5), revivals(2)]],
      [5, [purses(8), boundCharms(60)]],
    ],
  },
  {
    id: 'jr_liemo',
    name: '假日猎魔',
    desc: '假日人多，精英妖兽也多。每日猎魔可得赏赐，零时重新计数。',
    picture: 'monster',
    when,
    asks: 'eliteKills',
    each: '今日击败%s只精英妖兽',
    isDaily: true,
    steps: [
      [4, [purses(2)]],
      [10, [purses(3), lessons(2)]],
    ],
  },
] satisfies Plan[]
