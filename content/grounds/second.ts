// Levels 71 to 150: players meet players, and the story goes from robbers to demons.
import type { Ground } from './Ground'
import * as ways from './ways'

export const second: Ground[] = [
  {
    map: 'm1101',
    name: '赤炎谷',
    from: 71,
    picture: 'volcano',
    monsters: [
      { name: '炎犬', figure: [601128, 601101], way: ways.burns },
      { name: '火蜥', figure: [601130, 601105], way: ways.firesAt },
      { name: '熔岩傀儡', figure: [601129, 601106], way: ways.stands },
      { name: '焚羽鸦', figure: 601107, way: { ...ways.firesAt, speed: 230 } },
    ],
    boss: { name: '赤炎魔君', figure: [602109, 602101], way: ways.blazes, gear: '赤炎' },
    people: [
      {
        name: '独眼校尉·韩照',
        title: '前哨',
        figure: [603109, 603103],
        says: '谷里的石头会咬人，谷里的火会说话。它若喊你名字，别答应，转身给它一刀。',
        offers: 'heal',
      },
      {
        name: '铸剑师·炉娘',
        title: '收购',
        figure: 603104,
        says: '天下再没有比这更旺的炉子了！就是炉子的主人脾气差了点。旧铁拿来，我替你化了它。',
        offers: 'sell',
      },
    ],
  },
  {
    map: 'm1111',
    name: '黑铁关',
    from: 81,
    picture: 'fortress',
    monsters: [
      { name: '叛军枪兵', figure: [601131, 601104], way: ways.reaches },
      { name: '叛军弩手', figure: [601132, 601104], way: ways.shoots },
      { name: '黑铁獒', figure: [601128, 601101], way: ways.hunts },
      { name: '重甲卫', figure: [601133, 601104], way: ways.stuns },
    ],
    boss: { name: '铁面侯', figure: [602110, 602101], way: ways.storms, gear: '铁面' },
    people: [
      {
        name: '老卒·杜三斤',
        title: '降卒营',
        figure: [603109, 603103],
        says: '侯爷从前不戴面具的，还会给弟兄们分酒。自从那夜有人给他送来一块玉……唉，喝酒，喝酒。',
        offers: 'store',
      },
      {
        name: '军医·苏合',
        title: '治疗',
        figure: 603102,
        says: '我这里不分敌我，只分轻伤重伤。你嘛，还能站着，算是没受伤。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1121',
    name: '离宫',
    from: 91,
    picture: 'palace',
    monsters: [
      { name: '灯笼鬼', figure: [601136, 601107], way: ways.firesAt },
      { name: '画皮宫娥', figure: [601134, 601104], way: ways.drinks },
      { name: '傀儡侍卫', figure: [601117, 601104], way: ways.reaches },
      { name: '石狮', figure: [601135, 601101], way: ways.charges },
    ],
    boss: { name: '画皮妃', figure: [602111, 602101], way: ways.enchants, gear: '画皮' },
    people: [
      {
        name: '老太监·福来',
        title: '宫门',
        figure: 603101,
        says: '娘娘今儿换了张新脸，您可千万夸好看。夸完了就跑，别回头。',
        offers: 'heal',
      },
      {
        name: '宫女·小满',
        title: '仓库',
        figure: 603102,
        says: '我是真的人！您捏捏，热的。东西放我这儿吧，这宫里只有我晚上不出去走动。',
        offers: 'store',
      },
    ],
  },
  {
    map: 'm1131',
    name: '镇妖塔',
    from: 101,
    picture: 'tower',
    monsters: [
      { name: '符纸人', figure: [601137, 601102], way: ways.swarms },
      { name: '锁链囚妖', figure: [601139, 601102], way: ways.throwsBack },
      { name: '镇塔铜人', figure: [601138, 601106], way: ways.stands },
      { name: '塔中怨灵', figure: [601108, 601104], way: ways.freezes },
    ],
    boss: { name: '三首蛇王', figure: [602112, 602101], way: ways.blights, gear: '蛇王' },
    people: [
      {
        name: '守塔人·无名',
        title: '塔底',
        figure: [603106, 603101],
        says: '塔有七层，我守了七十年，从没上过第二层。师父说，知道自己能守住哪一层，就是修为。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1141',
    name: '迷魂林',
    from: 111,
    picture: 'forest',
    monsters: [
      { name: '鬼面蛾', figure: [601140, 601107], way: ways.stuns },
      { name: '瘴蛇', figure: [601141, 601105], way: ways.poisons },
      { name: '食人花', figure: [601115, 601106], way: ways.roots },
      { name: '狐女', figure: [601134, 601104], way: ways.freezes },
    ],
    boss: { name: '九尾妖狐', figure: [602104, 605101], way: ways.enchants, gear: '灵狐' },
    people: [
      {
        name: '书生·柳梦',
        title: '迷路的人',
        figure: 603101,
        says: '小生进林寻妻，已经第九回了。每回她都说认得我，每回都不是她。第十回，总该是了吧？',
        offers: 'heal',
      },
      {
        name: '纸鸢童子',
        title: '仓库',
        figure: [603110, 603102],
        says: '跟着我的风筝走，就不会迷路。线断了？线断了就躺下睡觉，狐狸不吃睡着的人！',
        offers: 'store',
      },
    ],
  },
  {
    map: 'm1151',
    name: '玄冰原',
    from: 121,
    picture: 'snow',
    monsters: [
      { name: '霜鸦', figure: [601143, 601107], way: ways.freezes },
      { name: '冰甲犀', figure: [601142, 601101], way: ways.charges },
      { name: '玄冰傀儡', figure: [602107, 601106], way: ways.stands },
      { name: '雪女', figure: [601108, 601104], way: ways.drinks },
    ],
    boss: { name: '冰凰', figure: [602114, 601107], way: ways.reigns, gear: '冰凰' },
    people: [
      {
        name: '冰下渔人',
        title: '冰屋',
        figure: [603108, 603101],
        says: '凿开这层冰，底下还有一片天。昨夜我看见一只鸟在水里飞，尾巴有半里长。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1161',
    name: '万鬼陵',
    from: 131,
    picture: 'tomb',
    monsters: [
      { name: '骨犬', figure: [601145, 601101], way: ways.hunts },
      { name: '鬼火', figure: [601136, 601107], way: ways.firesAt },
      { name: '古尸', figure: [601118, 601104], way: ways.poisons },
      { name: '无头将', figure: [601144, 601104], way: ways.stuns },
    ],
    boss: { name: '万鬼之主', figure: [602115, 602101], way: ways.enchants, gear: '万鬼' },
    people: [
      {
        name: '抬棺人·阿默',
        title: '陵口',
        figure: 603104,
        says: '……（他指了指你，又指了指棺材，摇摇头，递给你一碗热汤。）',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1171',
    name: '大漠鬼城',
    from: 141,
    picture: 'desert',
    monsters: [
      { name: '赤尾毒蝎', figure: [601119, 601105], way: ways.poisons },
      { name: '沙葬者', figure: [601118, 601104], way: ways.drinks },
      { name: '金甲俑', figure: [601117, 601104], way: ways.stands },
      { name: '流火沙灵', figure: [601136, 601107], way: ways.firesAt },
    ],
    boss: { name: '沙海魔神', figure: [602116, 602101], way: ways.blazes, gear: '沙海' },
    people: [
      {
        name: '占星人·娜日',
        title: '夜市',
        figure: [603107, 603102],
        says: '这座城只在夜里才有灯。天亮之前买完东西就走，天亮以后，卖东西的就该找你要命了。',
        offers: 'store',
      },
      {
        name: '瘸腿巫医',
        title: '治疗',
        figure: 603101,
        says: '腿？自己锯的。魔神抓住了它，我总得留下点什么。你哪里疼？',
        offers: 'heal',
      },
    ],
  },
]
