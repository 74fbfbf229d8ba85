// The main task for levels 101 to 250: the player follows a stranger who leaves the jades behind, and is his double.
//
// `kill(map, kind, count)` asks for monsters of a hunting ground: `kind` is the index in its list in `content/grounds`.
import { HIGHEST_LEVEL } from '../progression'
import { type Chapter, enter, gather, kill, killBoss, killElite, talk } from './tell'

const lord = 'm1011001'
const keeper = 'm1131001'
const scholar = 'm1141001'
const kiteChild = 'm1141002'
const iceFisher = 'm1151001'
const coffinBearer = 'm1161001'
const stargazer = 'm1171001'
const witchDoctor = 'm1171002'
const ghost = 'm1181001'
const turtle = 'm1191001'
const deserter = 'm1201001'
const painter = 'm1211001'
const locksmith = 'm1221001'
const ferryman = 'm1231001'
const treePlanter = 'm1241001'
const hunterBoy = 'm1251001'
const sweeper = 'm1261001'
const lookalike = 'm1271001'

export const third: Chapter[] = [
  // ---- 镇妖塔 ----
  {
    level: 101,
    name: '第一层',
    task: enter('m1131'),
    npc: keeper,
    says: '你前天来过。……不是你？身形像，步子像，连踩响第三块砖的习惯都像。那人上楼去了，没有下来。',
  },
  {
    level: 104,
    name: '旧符新墨',
    task: gather('m1131', 3),
    npc: keeper,
    says: '符上的字被人改过，“镇”改成了“请”。改字的人，写得一手好字，是你的字。',
  },
  {
    level: 109,
    name: '三首蛇王',
    task: killBoss('m1131'),
    npc: keeper,
    says: '七十年了，第一次听见塔里这么安静。老朽决定上第二层看看。你呢，往迷魂林去吧，那人留下的泥印朝着那边。',
  },
  // ---- 迷魂林 ----
  {
    level: 111,
    name: '第十回',
    task: enter('m1141'),
    npc: scholar,
    says: '又是你？你昨日不是劝我回家，说她早已不在了么？小生想了一夜，还是想亲口问问她。',
  },
  {
    level: 114,
    name: '不吃睡着的人',
    task: kill('m1141', 0, 18),
    npc: kiteChild,
    says: '嘻嘻，你打呼噜的时候它们真的没吃你！还有一个你，从来不睡觉，狐狸见了都绕着走。',
  },
  {
    level: 119,
    name: '九尾',
    task: killBoss('m1141'),
    npc: scholar,
    says: '她最后变回了她的样子，对我说“回家吧”。这一回，我信了。少侠，若你也在找一个人，愿你找到的时候，还认得出来。',
  },
  // ---- 玄冰原 ----
  {
    level: 121,
    name: '冰下的天',
    task: enter('m1151'),
    npc: iceFisher,
    says: '来，趴下，耳朵贴着冰。听见翅膀声没有？它在水里飞了九百年，飞不出来，也沉不下去。',
  },
  {
    level: 125,
    name: '万年的冷',
    task: gather('m1151', 3),
    npc: iceFisher,
    says: '这髓子夜里会发光，照出来的影子却比人多一个。你数数，咱俩，三个影子。',
  },
  {
    level: 129,
    name: '冰凰',
    task: killBoss('m1151'),
    npc: iceFisher,
    says: '它飞出来了，在天上转了一圈，散成了雪。好大的雪啊……我钓了一辈子鱼，原来等的是一场雪。',
  },
  // ---- 万鬼陵 ----
  {
    level: 131,
    name: '一碗热汤',
    task: enter('m1161'),
    npc: coffinBearer,
    says: '……（阿默看看你，又看看自己抬着的空棺。棺盖内侧刻着你的名字，墨迹还没有干。）',
  },
  {
    level: 135,
    name: '守棺人',
    task: killElite('m1161'),
    npc: coffinBearer,
    says: '……（他用力拍拍你的肩，把棺盖翻过来，当桌子摆上两碗汤。看来这口棺材今天用不上了。）',
  },
  {
    level: 139,
    name: '万鬼之主',
    task: killBoss('m1161'),
    npc: coffinBearer,
    says: '“……谢谢。”（阿默张了张嘴，声音沙哑得像一扇很久没开的门。）“那个……和你一样的人……哭过。”',
  },
  // ---- 大漠鬼城 ----
  {
    level: 141,
    name: '夜市',
    task: enter('m1171'),
    npc: stargazer,
    says: '我替你占过一卦了，是昨夜的你付的钱。卦象说：追你的人在你前面，你追的人在你身后。这一卦，不退钱。',
  },
  {
    level: 145,
    name: '巫医的腿',
    task: kill('m1171', 0, 18),
    npc: witchDoctor,
    says: '毒囊拿来，我给自己配条新腿。你别皱眉，那个总走在你前头的人，左手也少了两根指头，可一声没吭。',
  },
  {
    level: 149,
    name: '沙海魔神',
    task: killBoss('m1171'),
    npc: stargazer,
    says: '天亮了，城还在。几百年来头一回。快回去见你们城主吧，星星说，他想起那张脸了。',
  },
  {
    level: 150,
    name: '那张脸',
    task: talk(lord, '回青石城见顾长青'),
    npc: lord,
    says: '二十年前站在我身旁的人，就是你。不是像你，就是你。是你替我挡下那一击，掉进了门里。孩子，你还没有去过那里……可你已经从那里回来了。',
  },
  // ---- 熔心狱 ----
  {
    level: 151,
    name: '缺的那一页',
    task: enter('m1181'),
    npc: ghost,
    says: '簿子上缺的那一页，前头是你，后头也是你，中间被人撕了。撕它的人说：“留着，自己来写。”',
  },
  {
    level: 159,
    name: '炼狱判官',
    task: killBoss('m1181'),
    npc: ghost,
    says: '判官的笔归你了？可别乱写。先替我写一句：“此鬼查无实据，准予投胎。”字写大些！',
  },
  // ---- 龙渊海 ----
  {
    level: 161,
    name: '三百年的旨意',
    task: enter('m1191'),
    npc: turtle,
    says: '老臣想起来了，旨意有两句。一句是“快跑”，另一句是“若那人来了，便不必跑了”。那人……是您么？',
  },
  {
    level: 169,
    name: '深海龙王',
    task: killBoss('m1191'),
    npc: turtle,
    says: '陛下醒了，说做了个三百年的噩梦，梦见自己吃掉了海。他请您收下这颗珠子，还说，玉是他自己伸手要的，不怪送玉的人。',
  },
  // ---- 修罗塞 ----
  {
    level: 171,
    name: '饿的那张脸',
    task: enter('m1201'),
    npc: deserter,
    says: '三张脸商量过了，决定帮你。想打的那张说你能赢，想逃的那张说我们可以站远点帮。',
  },
  {
    level: 179,
    name: '修罗王',
    task: killBoss('m1201'),
    npc: deserter,
    says: '不打了？真的不打了？……三张脸都哭了，你别看。我这就去开个面馆，第一碗给你，第二碗给另一个你。',
  },
  // ---- 天魔殿 ----
  {
    level: 181,
    name: '第九把剑',
    task: enter('m1211'),
    npc: painter,
    says: '画上第九把剑的位置，我留了白。有位客人看了很久，说：“留着吧，会有人来填的。”说起你的口气，像说起自己。',
  },
  {
    level: 189,
    name: '天魔君',
    task: killBoss('m1211'),
    npc: painter,
    says: '画成了。我把你们两个都画了进去，背对着背。放心，那一位没付钱，用一个笑抵了。',
  },
  // ---- 锁龙塔 ----
  {
    level: 191,
    name: '断的那道锁',
    task: enter('m1221'),
    npc: locksmith,
    says: '我打的那道锁不是被挣断的，是被人用钥匙打开的。钥匙只有一把，在你腰上。……二十年后的腰上。',
  },
  {
    level: 199,
    name: '锁链骨龙',
    task: killBoss('m1221'),
    npc: locksmith,
    says: '新锁我打好了，这回不锁龙，锁门。爹，您看见了吗？九道，一道没断！',
  },
  // ---- 幽冥渊 ----
  {
    level: 201,
    name: '下去不收钱',
    task: enter('m1231'),
    npc: ferryman,
    says: '有位和你一样的客人，也坐过这条船。别人下去都问“多深”，那位问的是“后面的人会不会冷”。我递了条毯子，那位说，留给你。',
  },
  {
    level: 209,
    name: '渊底石王',
    task: killBoss('m1231'),
    npc: ferryman,
    says: '开张了，开张了！……船钱？你等着，我得想想该收多少。这么多年，没人上来过啊。',
  },
  // ---- 噬天藤海 ----
  {
    level: 211,
    name: '会点头的小苗',
    task: enter('m1241'),
    npc: treePlanter,
    says: '它小时候怕黑，我就在它旁边放了一块会发光的玉。是我……是我要来的玉。请你让它睡吧，别让它疼。',
  },
  {
    level: 219,
    name: '藤母',
    task: killBoss('m1241'),
    npc: treePlanter,
    says: '它在最后一刻，朝我点了点头。这粒种子我不种这里了，种到你们城门口去，好不好？那里人多，它不会怕黑。',
  },
  // ---- 陨星原 ----
  {
    level: 221,
    name: '旧营地',
    task: enter('m1251'),
    npc: hunterBoy,
    says: '爷爷的锅还在！两只锅，一条腌腿，墙上还画着你。爷爷在画底下写：“这娃娃落地先骂，再滚，教不会。”',
  },
  {
    level: 229,
    name: '陨星魔将',
    task: killBoss('m1251'),
    npc: hunterBoy,
    says: '星星不掉了。我能跟你学打狼吗？……不能？那我能给你守锅吗？等你回来，汤是热的。',
  },
  // ---- 九霄废阙 ----
  {
    level: 231,
    name: '踩脏的那一级',
    task: enter('m1261'),
    npc: sweeper,
    says: '你又踩脏了一级。上回那个你，可是自己擦干净才走的。抹布在那儿，去。',
  },
  {
    level: 239,
    name: '叛天神将',
    task: killBoss('m1261'),
    npc: sweeper,
    says: '神将说，神仙们不是走了，是怕了，怕门后那个不肯消失的人。台阶我扫完了。最后一级通到哪里，你自己看吧。',
  },
  // ---- 归墟 ----
  {
    level: 241,
    name: '另一个你',
    task: enter('m1271'),
    npc: lookalike,
    says: '别拔剑，我知道你要出左手。黑玉是我留的，每一块都封着我撑不住的一点重量。对不起，路上让你替我收拾了这么多。',
  },
  {
    level: 245,
    name: '自己的影子',
    task: kill('m1271', 0, 20),
    npc: lookalike,
    says: '它们是我忘掉的日子。你打散一个，我就想起一件：石大锤的炉火，阿棠的脚印，老周的汤……原来我有过这么多。',
  },
  {
    level: HIGHEST_LEVEL,
    name: '归墟古神',
    task: killBoss('m1271'),
    npc: lookalike,
    says: '门要关了，总得有人留在里面。这一次换我来选：你回去。二十年前的黑风洞口，有个老头等着你救。别担心，我们会再见的，就在你第一次走进青石城的那天。',
  },
]
