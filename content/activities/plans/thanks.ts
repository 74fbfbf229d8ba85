// Activities that reward guilds, players who are there after the first month, players who recharge, and everybody after
// a merge.

import { PANEL_ID } from '../../../src/ui/panels/PANEL_ID'
import { mergedBossFeast } from '../../world/events'
import {
  afterMerge,
  bagExtension,
  bossGearOnDay,
  boundCharms,
  insightPills,
  onServerDays,
  type Plan,
  purses,
  revivalPearls,
  SALES_LEVEL,
} from '../plan'

const yuan = (cents: number): string => `${cents / 100}元`

/** The days of 赞助豪礼. Its page has no countdown, so that the text names them. */
const patronDays = { from: 20, days: 4 }
const lastPatronDay = patronDays.from + patronDays.days - 1

export default [
  {
    id: 'kf_hanghui',
    name: '行会同心',
    desc: '众人拾柴火焰高。行会越兴旺，会中人人有礼。',
    picture: 'hanghui',
    when: onServerDays({ from: 15, days: 4 }),
    view: PANEL_ID.HangHuiFuliView,
    counter: 'guildLevel',
    stepTextOf: level => `所在行会达到${level}级`,
    mailsFrom: 2,
    steps: [
      [1, [purses(4), insightPills(1)]],
      [2, [purses(6), revivalPearls(2)]],
      [3, [purses(8), boundCharms(60)]],
      [4, [purses(10), boundCharms(100)]],
    ],
  },
  {
    id: 'kf_hongbao',
    name: '满月红包',
    desc: '开服满月，城主设宴。一连四日，日日有红包。',
    picture: 'hongbao',
    when: onServerDays({ from: 29, days: 4, evenIfMerged: true }),
    view: PANEL_ID.KaiFuHongBaoView,
    counter: 'loginDays',
    stepTextOf: day => `满月庆典期间第${day}天登录`,
    steps: [
      [1, [boundCharms(50), purses(5)]],
      [2, [boundCharms(50), insightPills(3)]],
      [3, [boundCharms(80), revivalPearls(3)]],
      [4, [boundCharms(120), bossGearOnDay(29)]],
    ],
  },

  // ---- for recharging, on different days so that the activities don't all run at once ----

  {
    id: 'kf_leichong',
    name: '累计充值',
    desc: '活动期间累计充值，层层有礼。',
    picture: 'chongzhi',
    when: onServerDays({ from: 24, days: 4, evenIfMerged: true }),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.LeijiChongZhiView,
    counter: 'payYuan',
    stepText: '累计充值%s元',
    steps: [
      [6, [purses(10), insightPills(2)]],
      [30, [boundCharms(150), purses(15)]],
      [98, [boundCharms(400), revivalPearls(5)]],
      [328, [boundCharms(1200), bagExtension]],
      [648, [boundCharms(2400), bossGearOnDay(24)]],
    ],
  },
  {
    id: 'kf_zzhl',
    name: '赞助豪礼',
    desc: `无论多少，贵在有心。开服第${patronDays.from}至${lastPatronDay}天，每多一日充值，便多一份回礼。`,
    picture: 'zanzhu',
    when: onServerDays({ ...patronDays, evenIfMerged: true }),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.ZanZhuHaoLiView,
    counter: 'payDays',
    stepTextOf: days => `累计充值${days}天`,
    // the prize of the last day
    columns: { showreward: [boundCharms(300), bagExtension] },
    steps: [
      [1, [boundCharms(60), purses(5)]],
      [2, [boundCharms(80), insightPills(3)]],
      [3, [boundCharms(120), revivalPearls(3)]],
      [4, [boundCharms(300), bagExtension]],
    ],
  },
  {
    id: 'kf_tjlc',
    name: '每日累充',
    desc: '每日零时重新累计，当日领取，过时由邮件送达。',
    picture: 'chongzhi',
    when: onServerDays({ from: 33, days: 3, evenIfMerged: true }),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.MeiriLeichongView,
    counter: 'payCents',
    isDaily: true,
    stepTextOf: cents => `今日累计充值${yuan(cents)}`,
    steps: [
      [600, [boundCharms(50), purses(5)]],
      [3000, [boundCharms(150), insightPills(4)]],
      [9800, [boundCharms(400), revivalPearls(4)]],
    ],
  },

  // ---- after a merge ----

  {
    id: 'hf_czhl',
    name: '充值豪礼',
    desc: '一连四日，每日实充20元，即得一份厚礼。',
    picture: 'libao',
    // after the three days of the boss activity below
    when: afterMerge({ from: 4, days: 4 }),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.ChongZhiHaoLiView,
    counter: 'payCents',
    isDaily: true,
    steps: [[2000, [boundCharms(150), purses(10), insightPills(3)]]],
  },
  {
    id: mergedBossFeast,
    name: '首领狂欢',
    desc: '两城合一，群魔骚动。活动期间，首领身上的装备、秘籍与奇珍出现的机会提高一半。',
    picture: 'boss',
    when: afterMerge({ days: 3 }),
    view: PANEL_ID.BossKuangHuanView,
  },
] satisfies Plan[]
