// What those say whom the server plays: something now and then, and an answer to whoever speaks to them.
import { CHANNEL_TAG } from '../src/config/enums'
import type { Game } from './Game'
import { say } from './speech'
import { distance } from './world/cells'
import { botsOf } from './world/people'
import type { Player } from './world/Player'

/** So many ms from one remark to the world to the next, more or less, and until somebody has written an answer. */
const SILENCE = 90_000
const TYPING = 2_500
/** They feel spoken to from so many cells away. */
const EARSHOT = 7

const remarks = [
  '有人一起去落霞原打怪吗？',
  '刚爆了一件好装备，今天手气真不错/10',
  '求问：镇妖符在哪里采？',
  '晚上篝火边见，人多经验多！',
  '幽冥洞里的怪好凶，差点回城/20',
  '新人求带，会自己喝药的那种/01',
  '铁匠铺的师傅人真好。',
  '打了一晚上，终于升级了/02',
  '收回春丹，有多的私聊我。',
  '谁知道牛魔将多久刷新一次？',
  '今天的活动别忘了做。',
  '翅膀好看是好看，就是费材料/36',
  '青石城的夜景，百看不厌/52',
  '挂机去了，回来再聊。',
]

/** The first that fits what was said. */
const answers: readonly (readonly [about: RegExp, words: readonly string[]])[] = [
  [/谢|多谢|3q|thx/i, ['不客气/01', '小事一桩。', '应该的/42']],
  [/再见|拜|下线|晚安|88/, ['再见，路上小心/35', '下次一起玩！', '晚安/31']],
  [/组队|一起|来打|带我/, ['好啊，我打完这只就来。', '我还在练级，等会儿叫你。', '走，一起去！/49']],
  [/加.*好友|好友/, ['好呀，加我吧。', '随时找我/01']],
  [/行会|公会|帮会/, ['我还没有行会呢。', '等人多了一起建一个？']],
  [/(哪|怎么).*(去|走|找)|在哪/, ['看看地图，点一下就能走过去。', '城里的传送使可以送你。', '跟着任务走就能找到。']],
  [/装备|武器|衣服|掉落|爆/, ['多打首领，好东西都在它们身上。', '旧装备可以回收换元宝。', '我的也是打怪捡的。']],
  [/升级|经验|练级|等级/, ['跟着任务走最快。', '打比自己高两级的怪，经验多。', '晚上篝火边坐着也有经验。']],
  [/药|血|死/, ['记得把回春丹放到快捷栏。', '血少了就跑，别硬拼/20']],
  [/你好|您好|在吗|hi|hello|嗨|哈喽|大家好/i, ['你好呀/01', '在呢，怎么了？', '嗨，今天打得怎么样？']],
  [/[?？]|吗|呢|谁|什么/, ['这个我也不太清楚/16', '问问世界频道？', '应该是吧。']],
  [/\/\d\d/, ['/02', '/03', '/41']],
]
const smallTalk = ['哈哈/02', '嗯嗯。', '说得对/41', '我也这么觉得。', '先打怪，回头聊。']

interface Plan {
  at: number
  run(): void
}
interface Talk {
  next: number
  plans: Plan[]
}
const talks = new WeakMap<Game, Talk>()

function talkOf(game: Game): Talk {
  let talk = talks.get(game)
  if (!talk) talks.set(game, (talk = { next: game.now() + SILENCE / 3, plans: [] }))
  return talk
}

const anyOf = <T>(game: Game, list: readonly T[]): T | undefined =>
  list[Math.floor(game.settings.random() * list.length)]

/** Once a second: what they had in mind, and now and then a remark to the world. */
export function chatter(game: Game): void {
  const talk = talkOf(game)
  const now = game.now()
  const due = talk.plans.filter(plan => plan.at <= now)
  talk.plans = talk.plans.filter(plan => plan.at > now)
  for (const plan of due) game.guard('an answer', plan.run)
  if (now < talk.next) return
  talk.next = now + SILENCE * (0.5 + game.settings.random())
  const speaker = game.players.size ? anyOf(game, botsOf(game)) : undefined
  const words = anyOf(game, remarks)
  if (speaker && words) say(speaker, CHANNEL_TAG.WORLD, words)
}

/** Somebody has spoken, with `to` to one alone. */
export function hear(speaker: Player, channel: CHANNEL_TAG, text: string, to?: Player): void {
  const { game } = speaker
  const listener = to ?? addressee(speaker, channel, text)
  const { plans } = talkOf(game)
  // one thought at a time, however much is said
  if (!listener?.isBot || plans.length >= game.settings.bots) return
  const words = anyOf(game, answers.find(([about]) => about.test(text))?.[1] ?? smallTalk) ?? ''
  const at = game.now() + TYPING * (0.6 + game.settings.random())
  plans.push({ at, run: () => say(listener, channel, words, to && speaker) })
}

/** Who answers what was said to all: the one who was named, else the nearest, or now and then somebody far away. */
function addressee(speaker: Player, channel: CHANNEL_TAG, text: string): Player | undefined {
  const { game } = speaker
  const isNear = (bot: Player) => bot.region === speaker.region && distance(bot, speaker) <= EARSHOT
  const bots = botsOf(game).filter(bot => channel === CHANNEL_TAG.WORLD || isNear(bot))
  if (channel !== CHANNEL_TAG.WORLD && channel !== CHANNEL_TAG.CURRENT) return undefined
  const named = bots.find(bot => text.includes(bot.role.name))
  if (named) return named
  if (channel === CHANNEL_TAG.CURRENT)
    return bots.sort((a, b) => distance(a, speaker) - distance(b, speaker))[0]
  return game.settings.random() < 0.6 ? anyOf(game, bots) : undefined
}
