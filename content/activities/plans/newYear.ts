// The activities in the hall of the new year festival. Its wheel is in `wheels.ts`.

import { ACTIVE_IDS } from '../../../src/config/enums'
import {
  BEASTS,
  CART,
  FORTUNE,
  GIFTS,
  PAID,
  SHOP,
  SIGN,
  TRIAL,
  WEALTH,
} from '../../../src/events/newyear/rules'
import { PANEL_ID } from '../../../src/ui/panels/PANEL_ID'
import { BLESSED_BAGS, beastLoot, blessings, luckyBags } from '../../events/newYear'
import { FASHION_ITEM } from '../../items/ids'
import { coins } from '../../progression'
import { systems } from '../../systems'
import {
  bagExtension,
  bossGearAtOwnLevel,
  boundCharms,
  duringFestivals,
  forCharms,
  forCoins,
  insightPills,
  type Plan,
  purses,
  revivalPearls,
  SALES_LEVEL,
  yuan,
} from '../plan'

/** The common part of these activities. Their tabs come first in the hall, before those of `wheels.ts`. */
const feast = {
  when: duringFestivals('newYear'),
  fromLevel: systems.so_longxingdayun.opens,
  columns: { hdId: ACTIVE_IDS.Activity_lxdy },
} satisfies Partial<Plan>

export default [
  {
    ...feast,
    id: SIGN,
    name: '新春点灯',
    desc: '从小年到元宵，一日一盏灯。点亮灯笼，领取当日年礼；点得越多，福气越厚。',
    picture: 'denglong',
    tabIndex: 1,
    view: PANEL_ID.NYSignView,
  },
  {
    ...feast,
    id: TRIAL,
    name: '新春试炼',
    desc: '新岁新气象。完成试炼领取年礼，开启十倍奖励，一份功夫十分收获。',
    picture: 'tisheng',
    tabIndex: 2,
    view: PANEL_ID.NYtrialView,
    sells: [
      {
        // the page finds these two sales by their keys
        key: 'buy_14',
        name: '十倍奖励',
        price: yuan(298, { gift: 9201 }),
        things: [boundCharms(3000), luckyBags(50), purses(50)],
        limit: 1,
        isDaily: true,
      },
      {
        key: 'buqian',
        name: '试炼补签',
        price: yuan(298, { gift: 9202 }),
        things: [boundCharms(3000), luckyBags(50), insightPills(25)],
        limit: 1,
      },
    ],
    bonuses: [
      [1, [luckyBags(20)]],
      [2, [revivalPearls(20)]],
      [3, [bossGearAtOwnLevel]],
      [5, [boundCharms(1000)]],
    ],
  },
  {
    ...feast,
    id: SHOP,
    name: '年货商城',
    desc: '点灯、试炼、礼包皆可得福袋，拿来换年货吧！福袋花得多，还能召来祥龙赐福。',
    picture: 'shop',
    tabIndex: 3,
    view: PANEL_ID.NYShopView,
    columns: { ...feast.columns, showreward: blessings.flatMap(({ things }) => things) },
  },
  {
    ...feast,
    id: CART,
    name: '年货大街',
    desc: '年货上街，一车装五件，同车购买越多折扣越大，最低八折。',
    picture: 'libao',
    tabIndex: 4,
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.NYCartView,
  },
  {
    ...feast,
    id: GIFTS,
    name: '新春礼包',
    desc: '福袋成双，好礼成堆。礼包购买次数每日重置。',
    picture: 'xunbao',
    tabIndex: 5,
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.NYLiBaoView,
    sells: [
      {
        name: '小年福袋',
        price: forCoins(coins(5, SALES_LEVEL)),
        things: [luckyBags(3)],
        limit: 2,
        isDaily: true,
      },
      {
        name: '团圆福袋',
        price: forCharms(60),
        things: [luckyBags(8), insightPills(1)],
        limit: 3,
        isDaily: true,
      },
      {
        name: '如意礼包',
        price: yuan(6, { gift: 9203 }),
        things: [luckyBags(10), purses(5)],
        limit: 2,
        isDaily: true,
      },
      {
        name: '吉祥礼包',
        price: yuan(30, { gift: 9204 }),
        things: [boundCharms(300), luckyBags(25), revivalPearls(5)],
        limit: 2,
        isDaily: true,
      },
      // without a limit
      {
        name: '满堂红礼包',
        price: yuan(68, { gift: 9205 }),
        things: [boundCharms(700), luckyBags(60), bagExtension],
        limit: 0,
      },
    ],
  },
  {
    ...feast,
    id: PAID,
    name: '新春累充',
    desc: '新春期间累计充值，即可领取丰厚年礼。',
    picture: 'recharge',
    tabIndex: 6,
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.NYLeichongView,
    counter: 'feastYuan',
    stepText: '累计充值%s元',
    steps: [
      [6, [luckyBags(10), purses(5)]],
      [30, [luckyBags(20), insightPills(5)]],
      [98, [luckyBags(30), boundCharms(100)]],
      [198, [luckyBags(50), revivalPearls(10), bagExtension]],
      [500, [luckyBags(80), boundCharms(500), bossGearAtOwnLevel]],
      [1000, [luckyBags(120), boundCharms(1000), [FASHION_ITEM.dragonRobe, 1]]],
    ],
  },
  {
    ...feast,
    id: WEALTH,
    name: '财神到',
    desc: '充值越多，返还越多！最后两日财神封账，按累计充值返还灵符。',
    picture: 'caishen',
    tabIndex: 7,
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.NYCaiShenDaoView,
    counter: 'wealthCents',
    // the page adds the sum in yuan; the targets are cents
    stepText: '累充',
    steps: [
      [600, [luckyBags(5)]],
      [3000, [purses(10)]],
      [9800, [insightPills(10)]],
      [32_800, [revivalPearls(10)]],
      [64_800, [boundCharms(500)]],
    ],
  },
  {
    ...feast,
    id: BEASTS,
    name: '年兽来袭',
    desc: '除夕未到，年兽先来。新春期间每晚八点，五头年兽下山抢夺福袋，同去者人人有份。',
    picture: 'nianshou',
    tabIndex: 8,
    view: PANEL_ID.NYYingLongView,
    columns: { ...feast.columns, showreward: beastLoot },
  },
  {
    ...feast,
    id: FORTUNE,
    name: '福星高照',
    desc: `福星照着谁，年兽就怕谁。激活当日福运，每头年兽多留下${BLESSED_BAGS}个福袋。`,
    picture: 'fuli',
    tabIndex: 9,
    fromLevel: SALES_LEVEL,
    view: PANEL_ID.NYFuLiView,
    columns: { ...feast.columns, showreward: [luckyBags(BLESSED_BAGS)] },
  },
] satisfies Plan[]
