// The chat of bots: a remark now and then, and answers to players.

import { CHANNEL_TAG } from '../../src/config/enums'
import { anyOf } from '../base/dice'
import { anyBot, botOf, knownBots, runSoon } from '../base/people/bots'
import { teamOf } from '../base/people/contacts'
import { guildOf } from '../base/people/guilds'
import { feature } from '../feature'
import type { Game } from '../Game'
import { distance } from '../world/cells'
import type { Player } from '../world/Player'
import { freshWords, trueToday } from '../world/smallTalk'
import { say } from './chat'
import { membersOf } from './teams'

const { CURRENT, WORLD, GROUP, GUILD } = CHANNEL_TAG
/** The average number of ms between two remarks in the world channel. */
const PAUSE_MS = 90_000
/** Bots within this many cells answer a player in the channel of players nearby. */
const EARSHOT = 7
/** The chance that a line in the world channel gets an answer. */
const ANSWER_CHANCE = 0.6

/** What bots write in the world channel. The client shows "/10" and other numbers as emoticons. */
const remarks = [
  '有人一起去落霞原打怪吗？',
  '刚爆了一件好装备，今天手气真不错/10',
  '求问：镇妖符在哪里采？',
  '晚上篝火边见，坐着也长经验！',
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

/** Answers by topic. The first matching topic counts. */
const answers: readonly (readonly [about: RegExp, words: readonly string[]])[] = [
  [/谢|多谢|3q|thx/i, ['不客气/01', '小事一桩。', '应该的/42']],
  [/再见|拜|下线|晚安|88/, ['再见，路上小心/35', '下次一起玩！', '晚安/31']],
  [/组队|一起|来打|带我/, ['好啊，我打完这只就来。', '我还在练级，等会儿叫你。', '走，一起去！/49']],
  [/加.*好友|好友/, ['好呀，加我吧。', '随时找我/01']],
  [/行会|公会|帮会/, ['行会里热闹，捐献还能学技能。', '三十级就能加入行会了。']],
  [
    /(哪|怎么).*(去|走|找)|在哪/,
    ['看看地图，点一下就能走过去。', '城里的传送使可以送你。', '跟着任务走就能找到。'],
  ],
  [
    /装备|武器|衣服|掉落|爆/,
    ['多打首领，好东西都在它们身上。', '旧装备可以回收换元宝。', '我的也是打怪捡的。'],
  ],
  [/升级|经验|练级|等级/, ['跟着任务走最快。', '打比自己高两级的怪，经验多。', '晚上篝火边坐着也有经验。']],
  [/药|血|死/, ['记得把回春丹放到快捷栏。', '血少了就跑，别硬拼/20']],
  [/你好|您好|在吗|hi|hello|嗨|哈喽|大家好/i, ['你好呀/01', '在呢，怎么了？', '嗨，今天打得怎么样？']],
  [/[?？]|吗|呢|谁|什么/, ['这个我也不太清楚/16', '问问世界频道？', '应该是吧。']],
  [/\/\d\d/, ['/02', '/03', '/41']],
]
const smallTalk = ['哈哈/02', '嗯嗯。', '说得对/41', '我也这么觉得。', '先打怪，回头聊。']

/** When the next remark in each game is due. */
const nextRemarks = new WeakMap<Game, number>()
/** The bots who are writing an answer. */
const writing = new WeakSet<Player>()

/**
 * The bot who answers a line: the receiver or a named one, otherwise the nearest, a member of the team or guild, or
 * any.
 */
function answererOf(speaker: Player, channel: number, text: string, to?: Player): Player | undefined {
  if (to) return to
  const { game } = speaker
  const isNamed = ({ role }: Player) => text.includes(role.name)
  if (channel === GROUP || channel === GUILD) {
    const team = teamOf(speaker)
    const guild = guildOf(game, speaker.id)
    const mates =
      channel === GROUP
        ? (team ? membersOf(game, team) : []).filter(({ isBot }) => isBot)
        : (guild?.members ?? []).flatMap(({ id }) => botOf(game, id) ?? [])
    return mates.find(isNamed) ?? anyOf(game, mates)
  }
  if (channel === CURRENT) {
    const near = knownBots(game).filter(
      bot => bot.region === speaker.region && distance(bot, speaker) <= EARSHOT,
    )
    return near.find(isNamed) ?? near.sort((a, b) => distance(a, speaker) - distance(b, speaker))[0]
  }
  if (channel !== WORLD) return undefined
  return knownBots(game).find(isNamed) ?? (game.settings.random() < ANSWER_CHANCE ? anyBot(game) : undefined)
}

export default feature({
  everySecond(game) {
    const now = game.now()
    // the first remark after a start comes sooner than the others
    const due = nextRemarks.get(game) ?? now + PAUSE_MS / 3
    nextRemarks.set(game, due)
    if (now < due) return
    nextRemarks.set(game, now + PAUSE_MS * (0.5 + game.settings.random()))
    if (!game.players.size) return
    const speaker = anyBot(game)
    const words = freshWords(game, remarks)
    if (speaker && words) say(speaker, WORLD, words)
  },

  said(speaker, channel, text, to) {
    const { game } = speaker
    const bot = speaker.isBot ? undefined : answererOf(speaker, channel, text, to)
    // a bot writes only one answer at a time
    if (!bot?.isBot || writing.has(bot)) return
    writing.add(bot)
    runSoon(game, () => {
      writing.delete(bot)
      const fitting = answers.find(([about]) => about.test(text))?.[1] ?? smallTalk
      const words = anyOf(game, trueToday(game, fitting))
      if (words) say(bot, channel, words, to && speaker)
    })
  },
})
