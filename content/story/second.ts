// The main task for levels 31 to 100: a black jade corrupts each of its owners.
//
// `kill(map, kind, count)` asks for monsters of a hunting ground: `kind` is the index in its list in `content/grounds`.
import { type Chapter, enter, gather, kill, killBoss, killElite, talk } from './tell'

const lord = 'm1011001'
const smith = 'm1011004'
const healer = 'm1011046'
const monk = 'm1051001'
const graveRobber = 'm1051002'
const trader = 'm1061001'
const camelDriver = 'm1061002'
const huntress = 'm1071001'
const drinker = 'm1071002'
const fisher = 'm1081001'
const boatwoman = 'm1081002'
const captain = 'm1101001'
const swordsmith = 'm1101002'
const veteran = 'm1111001'
const surgeon = 'm1111002'
const eunuch = 'm1121001'
const maid = 'm1121002'

export const second: Chapter[] = [
  // ---- 古帝陵 ----
  {
    level: 31,
    name: '敲墙的声音',
    task: enter('m1051'),
    npc: monk,
    says: '阿弥陀佛，施主来得巧。今早里头没敲墙，改敲门了。贫僧正犹豫要不要应一声。',
  },
  {
    level: 32,
    name: '入土不安',
    task: kill('m1051', 0, 15),
    npc: monk,
    says: '善哉。这些虫子三百年来只吃棺木，近日忽然改了口味。施主可知，能叫虫子改性子的，是什么？',
  },
  {
    level: 34,
    name: '自己掉进口袋的玉',
    task: gather('m1051', 3),
    npc: graveRobber,
    says: '这几块成色一般。不过我跟你说，前些天有个人进来，不拿东西，反倒往陛下手里放了一块黑的。干我们这行三十年，头一回见倒贴的！',
  },
  {
    level: 36,
    name: '执戈的影子',
    task: kill('m1051', 1, 16),
    npc: graveRobber,
    says: '你打碎的那个兵俑，脸上刻的是它自己的名字。我认得几个字……叫“勿忘归”。听着怪让人难受的。',
  },
  {
    level: 39,
    name: '陵中古帝',
    task: killBoss('m1051'),
    npc: monk,
    says: '陛下歇下了？好，好。这块黑玉施主收着，别贴身放。它凉得不对，像是有人在另一头握着。',
  },
  // ---- 流沙城 ----
  {
    level: 41,
    name: '一壶水的故事',
    task: enter('m1061'),
    npc: trader,
    says: '从帝陵里活着走出来的人，值两壶水。黑玉？我见过。上个月有位客人用它换走了我最后一匹骆驼，往北去了，没留脚印。',
  },
  {
    level: 43,
    name: '蝎子不讲价',
    task: kill('m1061', 0, 16),
    npc: trader,
    says: '好身手！蝎尾要留着，泡酒治风湿，卖给山里人，他们什么都信。……你也是山里来的？那当我没说。',
  },
  {
    level: 45,
    name: '沙底的旧账',
    task: kill('m1061', 1, 16),
    npc: camelDriver,
    says: '这些沙匪，从前是城里的守军。城沉了，没人给他们发饷，也没人告诉他们可以回家了。',
  },
  {
    level: 49,
    name: '蝎尾女王',
    task: killBoss('m1061'),
    npc: camelDriver,
    says: '她临死前说了什么？“还回去”？唉，我爷爷说，女王从前是个好女王，直到有人送她一颗不会渴的心。',
  },
  // ---- 寒霜岭 ----
  {
    level: 51,
    name: '烤烤火',
    task: enter('m1071'),
    npc: huntress,
    says: '快坐下，手伸过来。哎呀，你这玉凉得像块冰……不对，冰在我这儿都化了，它没化。',
  },
  {
    level: 53,
    name: '雪里的眼睛',
    task: kill('m1071', 0, 16),
    npc: huntress,
    says: '狼皮给你缝个护膝。别推，岭上风大，年轻时不护着，老了膝盖比我还会报天气。',
  },
  {
    level: 55,
    name: '半壶酒的药引',
    task: gather('m1071', 3),
    npc: healer,
    says: '雪莲配米酒，能解寒毒。你问这块黑玉？它不是玉，是一滴凝住的水，从天地尽头来的水。在它变热之前，别让任何人再碰它。',
  },
  {
    level: 59,
    name: '胸口的剑',
    task: killBoss('m1071'),
    npc: drinker,
    says: '师父的剑……他当年说去买酒，一去二十年。原来他一个人守在这儿。少侠，这口我敬他，这口敬你，剩下半壶，我留着。',
  },
  // ---- 沧浪屿 ----
  {
    level: 61,
    name: '不回来的潮',
    task: enter('m1081'),
    npc: fisher,
    says: '坐，别踩我的线。三天没有潮，鱼都在岸上开会。你来得正好，帮老头子劝劝它们。',
  },
  {
    level: 63,
    name: '横着走的规矩',
    task: kill('m1081', 0, 16),
    npc: fisher,
    says: '晚饭有着落了。蟹黄归你，蟹钳归我，我牙口不好，就爱啃硬的，越啃越不服气。',
  },
  {
    level: 65,
    name: '浮得起来的就行',
    task: kill('m1081', 3, 16),
    npc: boatwoman,
    says: '那些水鬼里有个穿红靴子的，是我从前的船长。他欠我三个月工钱。……算了，一笔勾销。你替我跟他说过了？谢谢。',
  },
  {
    level: 69,
    name: '覆海蛟',
    task: killBoss('m1081'),
    npc: fisher,
    says: '听，潮来了。老头子钓了一辈子月亮，今晚总算有水照着它。那条蛟肚里也有块黑玉？孩子，这不是巧合，是有人在一路撒种。',
  },
  {
    level: 70,
    name: '两块黑玉',
    task: talk(lord, '带着黑玉回见城主'),
    npc: lord,
    says: '两块拼在一处，是一扇门的一角。二十年前封黑风洞时，有个人站在我身旁，和你一般年纪，一般身手。洞口合上，人却不见了。我至今想不起那张脸。',
  },
  // ---- 赤炎谷 ----
  {
    level: 71,
    name: '独眼的人',
    task: enter('m1101'),
    npc: captain,
    says: '站住，报名字。……算了，别报，谷里的火听得见。叫我韩照，那只眼睛是还给火的，利息另算。',
  },
  {
    level: 74,
    name: '焚山犬',
    task: killElite('m1101'),
    npc: captain,
    says: '它叼着的是前哨的军牌，十七块。我数过，十七块，一块不少。多谢你带他们回来。',
  },
  {
    level: 76,
    name: '天下最旺的炉子',
    task: gather('m1101', 3),
    npc: smith,
    says: '火晶石？你从炉娘那儿来？她……她还骂我吗？当年我们打赌谁先铸出神兵，她赢了，我跑了。别笑，打铁的人脸皮薄。',
  },
  {
    level: 79,
    name: '赤炎魔君',
    task: killBoss('m1101'),
    npc: swordsmith,
    says: '炉火没了主人，倒听话了。石大锤那个胆小鬼还活着？替我带句话：他欠我的那把剑，我替他铸完了，剑名就叫“跑得快”。',
  },
  // ---- 黑铁关 ----
  {
    level: 81,
    name: '侯爷的面具',
    task: enter('m1111'),
    npc: veteran,
    says: '嘘，小点声。侯爷从前和弟兄们同吃一锅饭，如今连影子都不跟他同桌。少侠，喝口酒再听我说。',
  },
  {
    level: 84,
    name: '不分敌我',
    task: gather('m1111', 3),
    npc: surgeon,
    says: '这些军械我熔了做夹板。刀剑和骨头，说到底都是硬东西，看你想让它断，还是想让它接。',
  },
  {
    level: 86,
    name: '重甲之下',
    task: kill('m1111', 3, 16),
    npc: surgeon,
    says: '你听见了吗？那些重甲里面，心跳声是一样快的。有人把他们的命拴在同一块玉上。解铃的，只有侯爷自己。',
  },
  {
    level: 89,
    name: '铁面侯',
    task: killBoss('m1111'),
    npc: veteran,
    says: '面具下面……他在笑？那就好，那就好。老杜我这三斤酒，一斤洒地上，一斤给你，一斤给活着的弟兄。',
  },
  // ---- 离宫 ----
  {
    level: 91,
    name: '记得夸好看',
    task: enter('m1121'),
    npc: eunuch,
    says: '哎哟，贵客！娘娘今儿的脸是新贴的，您进去先夸左边，右边还没干。老奴在这儿给您把着门，方便您跑。',
  },
  {
    isInserted: true,
    level: 92,
    name: '自己亮的灯',
    task: kill('m1121', 0, 20),
    npc: eunuch,
    says: '这宫里的灯，老奴点了四十年。可它们如今不用人点了，自己亮，自己飘，还自己数人头。昨夜数来数去，总比名册上多一个。',
  },
  {
    level: 93,
    name: '热的手',
    task: kill('m1121', 1, 16),
    npc: maid,
    says: '谢谢您没把我也当成她们。您摸摸，是热的吧？我每晚睡前都要自己摸一遍，怕哪天就凉了。',
  },
  {
    isInserted: true,
    level: 95,
    name: '半截蜡烛',
    task: gather('m1121', 3),
    npc: maid,
    says: '您看，每截蜡烛上都刻着一个字，拼起来是“快睡吧”。是姑姑的字……她自己那间屋子，却从来不点灯。',
  },
  {
    level: 96,
    name: '掌灯鬼姑',
    task: killElite('m1121'),
    npc: maid,
    says: '鬼姑姑从前教我认字。她说宫里最先死的是蜡烛，最后死的是规矩。……灯灭了，我给她念一段《千字文》吧。',
  },
  {
    isInserted: true,
    level: 97,
    name: '线的另一头',
    task: kill('m1121', 2, 20),
    npc: eunuch,
    says: '老奴顺着侍卫身上的线摸过去，一头缠在娘娘的绣架上，另一头伸进了镜子。老奴拽了拽……里头有人，也拽了拽。',
  },
  {
    isInserted: true,
    level: 98,
    name: '石狮不说谎',
    task: kill('m1121', 3, 20),
    npc: maid,
    says: '钥匙！姑姑说过，左边那只石狮嘴里含着寝宫的钥匙，它舍不得吐，是怕有人进去了出不来。您……会出来的吧？',
  },
  {
    level: 99,
    name: '画皮妃',
    task: killBoss('m1121'),
    npc: eunuch,
    says: '娘娘最后那张脸，老奴认得，是她入宫那天的。少侠，镜子里还有一行字，不是娘娘写的：“到塔里来，带上你自己。”',
  },
  {
    isInserted: true,
    level: 100,
    name: '镜中的字',
    task: talk(lord, '把镜中的字说给城主听'),
    npc: lord,
    says: '带上你自己？镇妖塔只关妖，从不关人。这笔字老夫见过，就在嘴边，偏偏说不出是谁的……去吧。若见着写字的人，先别拔剑，问一问姓名。',
  },
]
