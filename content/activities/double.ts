// The double festival: from the eve of the year's last feast into the new one.
import { ACTIVE_IDS } from '../../src/config/enums'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { boundCharms, during, FROM, gear, lessons, type Plan, purses, revivals, room } from './plan'

/** They share a hall of their own. */
const common = { when: during('double'), more: { hdId: ACTIVE_IDS.Activity_sdkh } }

export default [
  {
    id: 'sd_denglu',
    name: '佳节相聚',
    desc: '双旦佳节，青石城张灯结彩。庆典期间日日来坐，日日有礼。',
    picture: 'qiri',
    ...common,
    asks: 'loginDays',
    each: '庆典期间登录%s天',
    steps: [
      [1, [purses(3), lessons(1)]],
      [2, [purses(3), revivals(1)]],
      [4, [purses(5), lessons(3)]],
      [6, [purses(6), boundCharms(60)]],
      [9, [purses(8), lessons(5), room]],
      [12, [purses(12), boundCharms(120)]],
    ],
  },
  {
    id: 'sd_liemo',
    name: '瑞雪猎魔',
    desc: '瑞雪封山，妖兽下山觅食。每日猎魔可得赏赐，零时重新计数。',
    picture: 'monster',
    ...common,
    asks: 'kills',
    each: '今日击败%s只妖兽',
    isDaily: true,
    steps: [
      [150, [purses(2)]],
      [400, [purses(3), lessons(1)]],
      [800, [purses(4), lessons(2)]],
    ],
  },
  {
    id: 'sd_qiandao',
    name: '充值签到',
    desc: '庆典期间，当日任意充值即可签到一次，多签多得。',
    picture: 'recharge',
    ...common,
    from: FROM,
    view: PANEL_ID.SDSignView,
    asks: 'festivalSigns',
    each: '累计签到%s天',
    steps: [
      [1, [boundCharms(60), purses(5)]],
      [3, [boundCharms(120), lessons(3), revivals(2)]],
      [5, [boundCharms(200), gear(100)]],
      [8, [boundCharms(300), purses(20), room]],
    ],
  },
] satisfies Plan[]
