// Levels 151 to 250: hells, heavens, and what lies behind them.
import type { Ground } from './Ground'
import * as ways from './ways'

export const third: Ground[] = [
  {
    map: 'm1181',
    name: '熔心狱',
    from: 151,
    picture: 'volcano',
    monsters: [
      { name: '业火魂', figure: [601136, 601107], way: ways.burns },
      { name: '马面狱卒', figure: [601146, 601102], way: ways.reaches },
      { name: '牛头狱卒', figure: [601147, 602101], way: ways.stuns },
      { name: '熔心石将', figure: [601129, 601106], way: ways.stands },
    ],
    boss: { name: '炼狱判官', figure: [602117, 602101], way: ways.blazes, gear: '判官' },
    people: [
      {
        name: '漏网之魂',
        title: '狱门',
        figure: 603101,
        says: '判官老爷的簿子缺了一页，我就站在那一页上。嘘，你没看见我。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1191',
    name: '龙渊海',
    from: 161,
    picture: 'island',
    monsters: [
      { name: '蟹将', figure: [601125, 601105], way: ways.stands },
      { name: '鲛人', figure: [601148, 601104], way: ways.drinks },
      { name: '巡渊夜叉', figure: [601126, 601104], way: ways.reaches },
      { name: '电母水母', figure: [601127, 601107], way: ways.thunders },
    ],
    boss: { name: '深海龙王', figure: [602118, 602101], way: ways.thunderstrikes, gear: '龙王' },
    people: [
      {
        name: '龟丞相',
        title: '龙宫门外',
        figure: [603108, 603101],
        says: '老臣走得慢，三百年前去传旨，今日才到。旨意是什么来着？……哦，是"快跑"。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1201',
    name: '修罗塞',
    from: 171,
    picture: 'fortress',
    monsters: [
      { name: '修罗犬', figure: [601128, 601101], way: ways.hunts },
      { name: '修罗弓手', figure: [601132, 601104], way: ways.shoots },
      { name: '修罗战士', figure: [601149, 601104], way: ways.reaches },
      { name: '修罗力士', figure: [601133, 601104], way: ways.stuns },
    ],
    boss: { name: '修罗王', figure: [602119, 602101], way: ways.storms, gear: '修罗' },
    people: [
      {
        name: '逃兵·三面',
        title: '塞外',
        figure: [603109, 603103],
        says: '我有三张脸：一张想打，一张想逃，还有一张饿了。今天让饿的那张跟你说话。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1211',
    name: '天魔殿',
    from: 181,
    picture: 'palace',
    monsters: [
      { name: '魔纹灯', figure: [601136, 601107], way: ways.firesAt },
      { name: '天魔侍', figure: [601150, 601107], way: ways.thunders },
      { name: '天魔舞姬', figure: [601134, 601104], way: ways.drinks },
      { name: '镇殿魔狮', figure: [601135, 601101], way: ways.charges },
    ],
    boss: { name: '天魔君', figure: [602120, 602101], way: ways.reigns, gear: '天魔' },
    people: [
      {
        name: '画师·墨尘',
        title: '殿外',
        figure: 603101,
        says: '他请我来画登基图，画了八把剑，他说少了一把。第九把，在你手上。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1221',
    name: '锁龙塔',
    from: 191,
    picture: 'tower',
    monsters: [
      { name: '龙奴', figure: [601139, 601102], way: ways.throwsBack },
      { name: '咒文偶', figure: [601137, 601102], way: ways.swarms },
      { name: '龙血铜卫', figure: [601138, 601106], way: ways.stands },
      { name: '残龙魂', figure: [601152, 601104], way: ways.thunders },
    ],
    boss: { name: '锁链骨龙', figure: [602121, 602101], way: ways.blazes, gear: '骨龙' },
    people: [
      {
        name: '锁匠·九环',
        title: '塔门',
        figure: 603104,
        says: '塔上九道锁，八道是我爹打的，一道是我打的。断的就是我那道。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1231',
    name: '幽冥渊',
    from: 201,
    picture: 'cave',
    monsters: [
      { name: '渊底血蝠', figure: [601109, 601107], way: ways.drinks },
      { name: '噬光蜥', figure: [601110, 601105], way: ways.charges },
      { name: '虚灵', figure: [601152, 601104], way: ways.freezes },
      { name: '冥铁傀儡', figure: [601111, 601106], way: ways.stands },
    ],
    boss: { name: '渊底石王', figure: [602107, 602101], way: ways.storms, gear: '冥渊' },
    people: [
      {
        name: '摆渡人',
        title: '渊口',
        figure: 603101,
        says: '下去不收钱，上来收。这么多年，我还没开过张。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1241',
    name: '噬天藤海',
    from: 211,
    picture: 'forest',
    monsters: [
      { name: '藤傀', figure: 601106, way: ways.stuns },
      { name: '噬魂花', figure: [601115, 601106], way: ways.roots },
      { name: '腐翼蛾', figure: [601140, 601107], way: ways.poisons },
      { name: '青鳞大蟒', figure: [601113, 601105], way: ways.charges },
    ],
    boss: { name: '藤母', figure: [602113, 601106], way: ways.blights, gear: '藤母' },
    people: [
      {
        name: '种树人·青禾',
        title: '最后的空地',
        figure: [603105, 603102],
        says: '我种下它的时候，它只有一根手指那么高，还会对我点头。是我没教好它。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1251',
    name: '陨星原',
    from: 221,
    picture: 'meadow',
    monsters: [
      { name: '星火狼', figure: [601128, 601101], way: ways.burns },
      { name: '陨铁甲虫', figure: [601116, 601105], way: ways.swarms },
      { name: '星傀', figure: [601151, 601106], way: ways.stands },
      { name: '坠天使者', figure: [601150, 601107], way: ways.thunders },
    ],
    boss: { name: '陨星魔将', figure: [602110, 602101], way: ways.thunderstrikes, gear: '陨星' },
    people: [
      {
        name: '猎户·小周',
        title: '旧营地',
        figure: 603104,
        says: '我爷爷在这片草原上打过狼，那时候天上的星星还不会掉下来咬人。你……你认识我爷爷？',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1261',
    name: '九霄废阙',
    from: 231,
    picture: 'sky',
    monsters: [
      { name: '残碑守卫', figure: [601135, 601101], way: ways.charges },
      { name: '断弦乐灵', figure: [601134, 601104], way: ways.freezes },
      { name: '堕天甲士', figure: [601149, 601104], way: ways.reaches },
      { name: '雷纹石柱', figure: [601151, 601106], way: { ...ways.thunders, speed: 0, tough: 1.4 } },
    ],
    boss: { name: '叛天神将', figure: [602119, 602101], way: ways.thunderstrikes, gear: '九霄' },
    people: [
      {
        name: '扫阶仙童',
        title: '南天废门',
        figure: [603110, 603102],
        says: '神仙们都走了，没人告诉我不用扫了。台阶九千九百九十九级，你踩脏的那级自己擦。',
        offers: 'heal',
      },
    ],
  },
  {
    map: 'm1271',
    name: '归墟',
    from: 241,
    picture: 'sky',
    monsters: [
      { name: '无名之影', figure: [601152, 601104], way: ways.drinks },
      { name: '倒流之鱼', figure: [601127, 601107], way: ways.thunders },
      { name: '忘川古兽', figure: [601142, 601101], way: ways.charges },
      { name: '碎界石人', figure: [601151, 601106], way: ways.stands },
    ],
    boss: { name: '归墟古神', figure: [602122, 602101], way: ways.reigns, gear: '归墟' },
    people: [
      {
        name: '另一个你',
        title: '尽头',
        figure: 603101,
        says: '你来了。我在这里等了很久，久到忘了是在等你，还是在等我自己。进去吧，门从来没有关过。',
        offers: 'heal',
      },
    ],
  },
]
