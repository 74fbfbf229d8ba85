// The main task up to level 30: the town, and the monsters that come from the hills.
//
// `kill(map, kind, count)` asks for monsters of a hunting ground: `kind` is the index in its list in `content/grounds`.
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { type Chapter, enter, find, gather, kill, killBoss, killElite, talk, wear } from './tell'

// ---- 青石城 ----
const lord = 'm1011001'
const smith = 'm1011004'
const healer = 'm1011046'
// ---- 落霞原 ----
const hunter = 'm1021001'
const keeper = 'm1021002'
// ---- 苍梧林 ----
const ranger = 'm1031001'
const woodman = 'm1031002'
// ---- 黑风洞 ----
const miner = 'm1041001'
const escort = 'm1041002'

export const first: Chapter[] = [
  {
    level: 1,
    name: '初入青石',
    task: talk(lord, '拜见城主顾长青'),
    npc: lord,
    says: '又来了一位少侠，好，好！本城主正愁没人可派。城外的妖物一日比一日多，老夫的胡子一日比一日白。你若愿意出手，先去铁匠铺找石大锤，就说是我让你去的。',
  },
  {
    level: 1,
    name: '称手的兵器',
    task: talk(smith, '去铁匠铺找石大锤'),
    npc: smith,
    says: '城主让你来的？哼，他上回欠我的炉钱还没给。拿着！我石大锤打的东西，不讲好看，只讲砍得动。穿上再走，别揣包袱里当宝贝供着。',
    // a weapon for each job: `EquipCfg.ts` explains the ids
    gift: ['EB100', 'EB110', 'EB120'],
  },
  {
    level: 2,
    name: '披挂上阵',
    task: wear(1),
    npc: smith,
    says: '嗯，像那么回事了。记住，打坏了拿回来我修，打丢了别回来见我。城门往南，猎户老周在营地等人手。',
  },
  {
    level: 3,
    name: '出城',
    task: enter('m1021'),
    npc: hunter,
    says: '新面孔？小声些。看见那边草丛里绿莹莹的眼睛没有，那不是萤火虫。',
  },
  {
    level: 4,
    name: '狼患',
    task: kill('m1021', 0, 6),
    npc: hunter,
    says: '六头，一头不少。我老周打了三十年猎，头一回见狼成群结队地往城墙根凑，像是被什么东西赶下山的。',
  },
  {
    level: 6,
    name: '小妖作怪',
    task: find('loot', 3),
    npc: hunter,
    says: '两只锅，一条腌腿，齐了！这帮小东西偷就偷吧，临走还学我咳嗽！你替我出了气，今晚的汤分你一碗。',
  },
  {
    level: 7,
    name: '山魈的力气',
    task: kill('m1021', 2, 6),
    npc: hunter,
    says: '被它扔出去几回？我年轻时是六回。要诀就一个：落地先滚，别先骂。这几块强化石你拿着，炉子一热，手里的家伙就能再硬三分。',
    gift: materialOf('so_qianghua'),
    giftCount: 10,
  },
  {
    level: 8,
    name: '灵草入药',
    task: gather('m1021', 3),
    npc: healer,
    says: '这草叶上还带着露水，真好。我给你留一份伤药，山里磕了碰了别硬撑。对了，采草的时候，有没有听见地底下有鼓声？',
    gift: ITEM.healingPotion,
    giftCount: 10,
  },
  {
    level: 9,
    name: '独耳',
    task: killElite('m1021'),
    npc: hunter,
    says: '独耳……那只耳朵是我十年前射掉的。它认得我，我也认得它。多谢你，少侠。今夜我本该睡个好觉，可南边墓园那鼓声……你去问问守墓人？',
  },
  {
    isInserted: true,
    level: 10,
    name: '地底的鼓声',
    task: talk(keeper, '去墓园问问守墓人'),
    npc: keeper,
    says: '鼓声？你也听见了？……那不是鼓，是他们在底下敲棺材板。从前敲的是三更，如今敲的是集合。',
  },
  {
    isInserted: true,
    level: 10,
    name: '不肯躺下的人',
    task: kill('m1021', 6, 5),
    npc: keeper,
    says: '多谢。他们生前都是好兵，就是不听熄灯号。我记得每一个人的名字，念一遍，他们就睡了。',
  },
  {
    level: 11,
    name: '林中来信',
    task: enter('m1031'),
    npc: ranger,
    says: '嘘，踩着我的脚印走。我叫阿棠，这林子归我管，准确地说，是我被这林子管着。老周说你会来，他没说你脚步这么重。',
  },
  {
    level: 12,
    name: '直来直去',
    task: kill('m1031', 0, 6),
    npc: ranger,
    says: '看，野猪就这点好，从不拐弯。要是人也都这样，我就不用住在林子里了。',
  },
  {
    level: 14,
    name: '赤练',
    task: kill('m1031', 1, 6),
    npc: ranger,
    says: '蛇胆归我，蛇皮归你，公平。你手上那个牙印……快去找老吴要口酒，别问我为什么是酒。',
  },
  {
    level: 16,
    name: '野山参',
    task: gather('m1031', 3),
    npc: woodman,
    says: '哎哟，这参须子都是全的！泡在我那坛米酒里，来年开封请你喝头一碗。你说牙印？喝了这碗再说。',
  },
  {
    isInserted: true,
    level: 16,
    name: '黑鬃猪王',
    task: killElite('m1031'),
    npc: ranger,
    says: '它撞断过我十一棵树，我给每一棵都起过名字。谢谢你，今晚我去告诉它们。对了，老吴那边的花，最近不太对劲。',
  },
  {
    level: 17,
    name: '会咬人的花',
    task: kill('m1031', 2, 6),
    npc: woodman,
    says: '我那口子以前最爱采花。自打这花开始采人，她改养鸡了。少侠，鸡蛋拿几个走。',
  },
  {
    level: 19,
    name: '狼不生火',
    task: find('embers', 1),
    npc: woodman,
    says: '火堆？还是热的？我砍了一辈子柴，没见过会生火的狼。领头那头白额的叼走过我三只羊、一条裤腿，可它要火做什么？',
  },
  {
    level: 20,
    name: '白额狼王',
    task: killBoss('m1031'),
    npc: ranger,
    says: '它额上的白毛底下有一道烙印，你看见没有？那是黑风洞的记号。有人在养它们。快回城，把这件事告诉城主。',
  },
  {
    level: 21,
    name: '火速回城',
    task: talk(lord, '向城主顾长青禀报'),
    npc: lord,
    says: '黑风洞……二十年前老夫亲手封的洞口。看来封条是撕了，老夫的脸也是。少侠，洞口的矿工还困在那里，拜托了。',
  },
  {
    level: 21,
    name: '黑风洞',
    task: enter('m1041'),
    npc: miner,
    says: '可算来人了！俺叫阿牛，挖铁的。里头一头熊占了洞，自称大王，还让俺们喊它陛下。俺喊了，它嫌不够响。',
  },
  {
    level: 22,
    name: '倒挂的债主',
    task: kill('m1041', 0, 8),
    npc: miner,
    says: '这些蝙蝠专叮后脖颈，俺们现在挖矿都围着铁锅。哦对，锅也被抢了，现在围草席。',
  },
  {
    level: 24,
    name: '石头会动',
    task: kill('m1041', 1, 7),
    npc: miner,
    says: '俺就说那块石头早上不在那儿！工头非说俺没睡醒。少侠，你给俺作个证。',
  },
  {
    level: 26,
    name: '玄铁',
    task: gather('m1041', 3),
    npc: smith,
    says: '这……这是玄铁！我师父找了一辈子，临走手里攥的还是块生铁。你那把家伙该退休了，这把是拿它开的刃，带走！炉钱？免你三年。',
    gift: ['EB300', 'EB310', 'EB320'],
  },
  {
    isInserted: true,
    level: 26,
    name: '陛下的御膳房',
    task: find('pots', 3),
    npc: miner,
    says: '俺们的锅！底都让它舔薄了。草席总算能当草席使了。少侠，罗镖头在那边坐了三天，一句话没说，你去瞧瞧他？',
  },
  {
    level: 27,
    name: '镖师的脸面',
    task: kill('m1041', 3, 5),
    npc: escort,
    says: '镖旗！是我的镖旗！上面还有我娘绣的字……少侠别看，绣的是“早点回家”。',
  },
  {
    level: 29,
    name: '三十而立',
    task: killBoss('m1041'),
    npc: lord,
    says: '好一身筋骨！出城时你还得仰头看我，如今倒要我仰头看你了。黑风大王背后另有其人，那人的影子，落在古帝陵上。',
  },
]
