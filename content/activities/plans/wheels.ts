// The activities of the wheels of luck (转盘), and the sales of the tickets for them.
import { ACTIVE_IDS } from '../../../src/config/enums'
import { PANEL_ID } from '../../../src/ui/panels/PANEL_ID'
import { treasureIds } from '../../events/hunts'
import {
  FIRECRACKER,
  holiday,
  lottery,
  newYear,
  rare,
  recharge,
  TICKET,
  treasure,
  type WheelPlan,
  weekend,
} from '../../events/wheels'
import { coins } from '../../progression'
import {
  afterMerge,
  alwaysFromDay,
  duringFestivals,
  forCharms,
  forCoins,
  inGiftHall,
  onServerDays,
  onWeekdays,
  type Plan,
  SALES_LEVEL,
  type Sale,
  Weekday,
  yuan,
} from '../plan'

const newYearHall = { hdId: ACTIVE_IDS.Activity_lxdy }

/** The column with the grand prizes, which the page shows. */
const preview = ({ rows }: WheelPlan) => ({
  showreward: rows.flatMap(({ item, isGrand }) => (isGrand ? [item] : [])),
})

/** Tickets for coins and for charms. */
const smallTicketPacks: Sale[] = [
  {
    name: '好运一注',
    price: forCoins(coins(5, SALES_LEVEL)),
    things: [[TICKET, 2]],
    limit: 3,
    isDaily: true,
  },
  { name: '好运五注', price: forCharms(80), things: [[TICKET, 5]], limit: 6, isDaily: true },
]
/** The same and a large pack for real money, which is sold as the gift with this id. */
const ticketPacks = (gift: number): Sale[] => [
  ...smallTicketPacks,
  { name: '好运连连', price: yuan(30, { gift }), things: [[TICKET, 30]], limit: 5, isDaily: true },
]

export default [
  {
    id: weekend.id,
    name: '周末转盘',
    desc: '每逢周末，好运轮转。八件奖品件件不落空，抽尽一轮，再开新局。',
    picture: 'zhuanpan',
    when: onWeekdays(Weekday.SATURDAY, Weekday.SUNDAY),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.WeekZhuanPanView,
    columns: { ...inGiftHall, ...preview(weekend) },
  },
  {
    id: 'yy_zpzg',
    name: '好运铺子',
    desc: '周末转盘所需的好运卷，元宝灵符皆可换得，用不完的下周还能用。',
    picture: 'libao',
    when: onWeekdays(Weekday.SATURDAY, Weekday.SUNDAY),
    fromLevel: SALES_LEVEL,
    sells: ticketPacks(9101),
    columns: inGiftHall,
  },
  {
    id: 'kf_hypz',
    name: '稀世好运',
    desc: '稀世转盘头三日只认好运卷，元宝灵符皆可换得，用不完的周末还能用。',
    picture: 'libao',
    when: onServerDays({ from: 1, days: 3 }),
    fromLevel: SALES_LEVEL,
    sells: smallTicketPacks,
    columns: inGiftHall,
  },
  {
    id: treasure.id,
    name: '天帝转盘',
    desc: '天帝宝藏每开启十次，便可转动一次天帝转盘，八件珍品依次归你。',
    picture: 'zhuanpan',
    when: onWeekdays(Weekday.TUESDAY, Weekday.WEDNESDAY, Weekday.THURSDAY),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.TianDiZhuanPanView,
    columns: { ...inGiftHall, within: treasureIds },
  },
  {
    id: holiday.id,
    name: '假日转盘',
    desc: '佳节同庆，充值即得转盘次数，十件厚礼转转不重样。',
    picture: 'zhuanpan',
    when: duringFestivals('labour', 'national'),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.JieRiZhuanPanView,
  },
  {
    id: newYear.id,
    name: '新春转盘',
    desc: '辞旧迎新，福运轮转。八件年礼件件不落空，抽尽一轮，再开新局。',
    picture: 'zhuanpan',
    when: duringFestivals('newYear'),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.NYZhuanPanView,
    columns: { ...newYearHall, ...preview(newYear) },
  },
  {
    id: 'kf_dwzg',
    name: '新春好运',
    desc: '新春转盘所需的好运卷与迎春的爆竹，这里都有。',
    picture: 'libao',
    when: duringFestivals('newYear'),
    fromLevel: SALES_LEVEL,
    sells: [
      ...ticketPacks(9102),
      {
        name: '爆竹声声',
        price: forCoins(coins(10, SALES_LEVEL)),
        things: [[FIRECRACKER, 6]],
        limit: 3,
        isDaily: true,
      },
    ],
    columns: newYearHall,
  },
  {
    id: recharge.id,
    name: '灵符转盘',
    desc: '累计充值灵符，即得抽奖机会，十份重礼等你来取。',
    picture: 'zhuanpan',
    when: onServerDays({ from: 8, days: 7 }),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.LingFuZhuanPanelView,
  },
  {
    id: rare.id,
    name: '稀世转盘',
    desc: '稀世之物，随开服天数轮换。每一转都可能是它。',
    picture: 'zhuanpan',
    when: alwaysFromDay(1),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.XiShiZhuanPanelView,
  },
  {
    id: lottery.id,
    name: '特惠抽奖',
    desc: '投入灵符，倍数返还，最高八倍！',
    picture: 'zhuanpan',
    when: afterMerge({ days: 7 }),
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.ChouJiangTeHuiView,
  },
] satisfies Plan[]
