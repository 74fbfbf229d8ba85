// Rewards for the first siege of a server (决战沙城), for wins in the arenas, and for feeding the great fire (篝火).
import { PANEL_ID } from '../../../src/ui/panels/PANEL_ID'
import { bonfire } from '../../pvp/bonfire'
import { lordSpoils } from '../../pvp/wars'
import { systems } from '../../systems'
import {
  bossGearAtOwnLevel,
  boundCharms,
  insightPills,
  onServerDays,
  type Plan,
  purses,
  revivalPearls,
} from '../plan'

export default [
  {
    id: 'kf_shacheng',
    name: '决战沙城',
    desc: '新服首战，谁主沙城？率行会攻占内城，城主与胜方另有重赏。',
    picture: 'gongsha',
    when: onServerDays({ from: 3, days: 5 }),
    fromLevel: systems.so_shachengjuezhan2.opens,
    view: PANEL_ID.JueZhanShaChengView,
    // the additional prize of the city's lord
    columns: { showreward: lordSpoils },
    counter: 'cityWins',
    stepText: '攻占沙城',
    steps: [[1, [purses(15), insightPills(5), bossGearAtOwnLevel, revivalPearls(3)]]],
  },
  {
    id: 'kf_pk',
    name: '跨服PK',
    desc: '论剑争锋！活动期间在竞技场得胜五场，即可领取全部奖励。',
    picture: 'jingji',
    when: onServerDays({ from: 8, days: 4, evenIfMerged: true }),
    fromLevel: systems.so_dianfengzhanchang.opens,
    view: PANEL_ID.KuaFuPKView,
    counter: 'arenaWins',
    stepText: '竞技获胜%s场',
    steps: [[5, [boundCharms(100), purses(15), insightPills(5), revivalPearls(2)]]],
  },
  {
    id: 'kf_gouhuo',
    name: '篝火盛会',
    desc: `大漠篝火每日燃起两回：${bonfire.hours.join('、')}。添火越多，江湖越暖。`,
    picture: 'gouhuo',
    when: onServerDays({ from: 12, days: 4, evenIfMerged: true }),
    fromLevel: bonfire.opens,
    view: PANEL_ID.FireHuodongView,
    counter: 'torches',
    stepText: '添火%s把',
    steps: [
      [20, [purses(5), insightPills(2)]],
      [80, [purses(8), insightPills(3)]],
      [200, [purses(12), insightPills(5), revivalPearls(2)]],
    ],
  },
] satisfies Plan[]
