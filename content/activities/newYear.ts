// The hall of the new year, but for its wheel.
import { ACTIVE_IDS } from '../../src/config/enums'
import { CART, GIFTS, PAID, SHOP, SIGN, TRIAL, WEALTH } from '../../src/events/newyear/rules'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { bags, blessings } from '../newYear'
import { coins } from '../progression'
import { systems } from '../systems'
import {
  boundCharms,
  charms,
  during,
  FROM,
  gear,
  ingots,
  lessons,
  type Plan,
  purses,
  revivals,
  room,
  yuan,
} from './plan'

const feast = {
  when: during('newYear'),
  from: systems.so_longxingdayun.opens,
  more: { hdId: ACTIVE_IDS.Activity_lxdy },
} satisfies Partial<Plan>

export default [
  {
    ...feast,
    id: SIGN,
    name: '新春点灯',
    desc: '从小年到元宵，一日一盏灯。点亮灯笼，领取当日年礼；点得越多，福气越厚。',
    picture: 'denglong',
    place: 1,
    view: PANEL_ID.NYSignView,
  },
  {
    ...feast,
    id: TRIAL,
    name: '新春试炼',
    desc: '新岁新气象。完成试炼领取年礼，开启十倍奖励，一份功夫十分收获。',
    picture: 'tisheng',
    place: 2,
    view: PANEL_ID.NYtrialView,
    sells: [
      {
        key: 'buy_14',
        name: '十倍奖励',
        price: yuan(9201, 298),
        things: [boundCharms(3000), bags(50), purses(50)],
        limit: 1,
        isDaily: true,
      },
      {
        key: 'buqian',
        name: '试炼补签',
        price: yuan(9202, 298),
        things: [boundCharms(3000), bags(50), lessons(25)],
        limit: 1,
      },
    ],
    bonuses: [
      [1, [bags(20)]],
      [2, [revivals(20)]],
      [3, [gear(150)]],
      [5, [boundCharms(1000)]],
    ],
  },
  {
    ...feast,
    id: SHOP,
    name: '年货商城',
    desc: '点灯、试炼、礼包皆可得福袋，拿来换年货吧！福袋花得多，还能召来祥龙赐福。',
    picture: 'shop',
    place: 3,
    view: PANEL_ID.NYShopView,
    more: { ...feast.more, showreward: blessings.flatMap(({ things }) => things) },
  },
  {
    ...feast,
    id: CART,
    name: '年货大街',
    desc: '年货上街，一车装五件，同车购买越多折扣越大，最低八折。',
    picture: 'libao',
    place: 4,
    from: FROM,
    view: PANEL_ID.NYCartView,
  },
  {
    ...feast,
    id: GIFTS,
    name: '新春礼包',
    desc: '福袋成双，好礼成堆。礼包购买次数每日重置。',
    picture: 'xunbao',
    place: 5,
    from: FROM,
    view: PANEL_ID.NYLiBaoView,
    sells: [
      { name: '小年福袋', price: ingots(coins(10, FROM)), things: [bags(2)], limit: 2, isDaily: true },
      { name: '团圆福袋', price: charms(60), things: [bags(8), lessons(1)], limit: 3, isDaily: true },
      { name: '如意礼包', price: yuan(9203, 6), things: [bags(10), purses(5)], limit: 2, isDaily: true },
      {
        name: '吉祥礼包',
        price: yuan(9204, 30),
        things: [boundCharms(300), bags(25), revivals(5)],
        limit: 2,
        isDaily: true,
      },
      // as many as one likes
      { name: '满堂红礼包', price: yuan(9205, 68), things: [boundCharms(700), bags(60), room], limit: 0 },
    ],
  },
  {
    ...feast,
    id: PAID,
    name: '新春累充',
    desc: '新春期间累计充值，即可领取丰厚年礼。',
    picture: 'recharge',
    place: 6,
    from: FROM,
    view: PANEL_ID.NYLeichongView,
    asks: 'feastYuan',
    each: '累计充值%s元',
    steps: [
      [6, [bags(10), purses(5)]],
      [30, [bags(20), lessons(5)]],
      [98, [bags(30), boundCharms(100)]],
      [198, [bags(50), revivals(10), room]],
      [500, [bags(80), boundCharms(500), gear(150)]],
      [1000, [bags(120), boundCharms(1000), ['300303', 1]]],
    ],
  },
  {
    ...feast,
    id: WEALTH,
    name: '财神到',
    desc: '充值越多，返还越多！最后两日财神封账，按累计充值返还灵符。',
    picture: 'caishen',
    place: 7,
    from: FROM,
    view: PANEL_ID.NYCaiShenDaoView,
    asks: 'wealthCents',
    each: '累充',
    steps: [
      [600, [bags(5)]],
      [3000, [purses(10)]],
      [9800, [lessons(10)]],
      [32_800, [revivals(10)]],
      [64_800, [boundCharms(500)]],
    ],
  },
] satisfies Plan[]
