// Bots: characters that the server plays, so that nobody is alone.
import { spawns } from '../../../content/maps/spawns'
import { findRow, table } from '../../../content/tables'
import { FriendType, type JOB } from '../../../src/config/enums'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { Bot, freeSpotNear } from '../../world/Bot'
import type { Cell } from '../../world/cells'
import { entrance, home } from '../../world/maps'
import { anyOf, seeded } from '../dice'
import { perGame } from '../perGame'
import { attempt } from '../Refusal'
import type { Role } from '../Role'
import { contactsOf } from './contacts'

/** Chat lines of bots that hunt. */
const hunters = [
  '这里的怪好多，一起打吗？',
  '刚才捡到一件好东西！',
  '小心首领，地上发红就快跑。',
  '药快用完了，谁分我几个？',
  '再练两级，就能换把好兵器了。',
  '那边的怪经验不错。',
  '别站着挨打，打完就换个地方。',
  '捡到的装备，绿箭头的就能换上。',
  '听说名字发蓝的怪会掉好东西。',
  '老周说得没错，落地先滚，别先骂。',
  '我的狐狸又跑去追蝴蝶了。',
  '打累了，坐一会儿再来。',
  '刚才谁喊救命？哦，是我自己。',
  '背包又满了，先回城一趟。',
  '血少了就往后退，别心疼那一下。',
  '你那把兵器不错，哪儿打的？',
  '这只归你，下一只归我。',
  '昨晚梦见自己升了十级，醒来还是这级。',
  '夜一深，远处就有鼓声，你听见没有？',
]
/** Chat lines of bots in the town. */
const townspeople = [
  '有人去落霞原吗？',
  '铁匠铺在城西，别走错了。',
  '今天天气真好。',
  '新来的吧？先去猎户营地那边练练。',
  '晚上篝火边见！',
  '幽冥洞十二级就能进了。',
  '柳三娘又涨价了，唉。',
  '城主的胡子是不是又白了些？',
  '石大锤今天骂了我三回。',
  '河边的花开得真好，去看看吧。',
  '仓库放不下了，得回收一批。',
  '白芷大夫的药，苦是苦，真管用。',
  '昨天有人在河边钓上来一只靴子。',
  '打铁要趁热，吃面也是。',
  '灯笼一亮，这城就好看了。',
  '夜里城外又有狼叫，听见没有？',
  '我攒了三天的元宝，就差一点点。',
]

declare module '../../disk/Store' {
  interface Kept {
    /** The friends and the level of bots that are friends with players. */
    friendlyBots?: Record<string, Pick<Role, 'lv' | 'contacts'>>
  }
}

/** The fixed data of a bot. Its name and looks are derived from the id, so that it is the same after a restart. */
interface Life {
  id: string
  map: string
  /** The centre of the area in which it lives. */
  ground: Cell
  lv: number
  /** Its chat lines. */
  words: string[]
}

interface Population {
  lives: Map<string, Life>
  /** The bots that are already created, by id: those that a player has met or asked for. */
  bots: Map<string, Bot>
  /** Actions that bots do a moment later. */
  delayed: { time: number; act: () => void }[]
}
const populationOf = perGame(
  (game): Population => ({
    lives: new Map(livesOf(game).map(life => [life.id, life])),
    bots: new Map(),
    delayed: [],
  }),
)

/** How many columns and rows from the centre of its area a bot may stand when its map opens. */
const HOME_REACH = { x: 8, y: 6 }
/** Bots in the wild are this many levels above the monsters that they hunt. */
const ABOVE_PREY = 2

/** The bots of the town, and those of the hunting grounds. */
function livesOf({ settings: { bots }, server }: Game): Life[] {
  if (!bots) return []
  const idOf = (map: string, i: number) => `${server.id}b${map}n${String(i).padStart(3, '0')}`
  // half of the bots that the settings ask for live in the town
  const town = Array.from({ length: Math.ceil(bots / 2) }, (_, i) => ({
    id: idOf(home, i),
    map: home,
    ground: entrance(home),
    words: townspeople,
    // beginners, and every second bot an experienced one
    lv: i % 2 ? 31 + i * 4 : 1 + i * 3,
  }))
  // monsters that respawn, and so can be hunted again and again
  const grounds = spawns.filter(
    ({ map, template, back }) => map !== home && back && findRow('MonsterCfg', template),
  )
  const wild = [...new Set(grounds.map(({ map }) => map))].flatMap(map => {
    const all = grounds.filter(ground => ground.map === map)
    // up to half as many bots hunt on each map as the settings say, evenly distributed over its hunting grounds
    const every = Math.ceil((all.length * 2) / bots)
    return all.flatMap((ground, i) => {
      if (i % every) return []
      const lv = (findRow('MonsterCfg', ground.template)?.lv ?? 1) + ABOVE_PREY
      return { id: idOf(map, i), map, ground, lv, words: hunters }
    })
  })
  return [...town, ...wild]
}

/** The bot with that id. It is created if necessary. */
export function botOf(game: Game, id: string): Bot | undefined {
  const { bots, lives } = populationOf(game)
  const life = lives.get(id)
  const bot = bots.get(id) ?? (life && createBot(game, life))
  if (bot) bots.set(id, bot)
  return bot
}
/** A random bot. Only this one is created: creating all would take a while. */
export const anyBot = (game: Game): Bot | undefined => {
  const { lives } = populationOf(game)
  return botOf(game, anyOf(game, [...lives.keys()]) ?? '')
}
/** The bots that are already created. */
export const knownBots = (game: Game): Bot[] => [...populationOf(game).bots.values()]
/** All bots. Those that nobody has met yet are created, which takes a while: `listBots` doesn't. */
export const allBots = (game: Game): Bot[] => botsBetween(game, 1, Number.POSITIVE_INFINITY)
/** The bots with that text in their names. Only these are created. */
export const botsNamed = (game: Game, part: string): Bot[] =>
  [...populationOf(game).lives.values()].flatMap(life =>
    identityOf(life).name.includes(part) ? (botOf(game, life.id) ?? []) : [],
  )
/** The bots whose original level is in that range. */
export const botsBetween = (game: Game, from: number, to: number): Bot[] =>
  [...populationOf(game).lives.values()].flatMap(({ id, lv }) =>
    lv >= from && lv <= to ? (botOf(game, id) ?? []) : [],
  )

/**
 * The ids and original levels of all bots, without creating any: thirty would take as long as two turns of the game.
 */
export const listBots = (game: Game): Pick<Life, 'id' | 'lv'>[] => [...populationOf(game).lives.values()]
/** The name of a bot, which needn't be created yet. */
export function nameOfBot(game: Game, id: string): string | undefined {
  const life = populationOf(game).lives.get(id)
  return life && identityOf(life).name
}

/** Runs a bot's action some seconds later, so that it doesn't react faster than a person. */
export function runSoon(game: Game, act: () => void): void {
  const wait = 1_500 + game.settings.random() * 2_500
  populationOf(game).delayed.push({ time: game.now() + wait, act })
}

export default feature({
  mapOpened(region) {
    const { game, map, owner } = region
    // private copies of maps have no bots
    if (owner) return
    for (const life of populationOf(game).lives.values()) {
      const bot = life.map === map && botOf(game, life.id)
      // a bot that accompanies a player is on another map
      if (bot && !bot.region) region.put(bot, freeSpotNear(region, life.ground, HOME_REACH))
    }
  },
  everySecond(game) {
    const population = populationOf(game)
    const due = population.delayed.filter(({ time }) => time <= game.now())
    population.delayed = population.delayed.filter(one => !due.includes(one))
    // the action can be refused, for example if an invitation was withdrawn meanwhile
    for (const { act } of due) game.guard('an answer', () => attempt(act))
    for (const bot of population.bots.values()) {
      bot.tend()
      remember(bot)
    }
  },
})

/** Saves the level and friends of a bot that has friends, so that it still has them after a restart. */
function remember({ game, id, lv, role }: Bot): void {
  const all = (game.store.kept.friendlyBots ??= {})
  const friends = contactsOf(role, FriendType.MyFriend)
  if (friends.length) all[id] = { lv, contacts: { [FriendType.MyFriend]: [...friends] } }
  else delete all[id]
}

/** The parts of names by column. The columns have different lengths, so empty cells are left out. */
let names: Record<'family' | 'men' | 'women', string[]> | undefined
function namesOf(): NonNullable<typeof names> {
  const parts = table('UserName1Data')
  const column = (words: string[]) => words.filter(word => word !== '')
  return (names ??= {
    family: column(parts.map(row => row.firstName)),
    men: column(parts.map(row => row.man)),
    women: column(parts.map(row => row.woman)),
  })
}

/** The name, sex and job that belong to a bot's id. */
export function identityOf({ id }: Pick<Life, 'id'>): { name: string; sex: 0 | 1; job: JOB } {
  const hash = [...id].reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) % 0x7fffffff, 7)
  const random = seeded(hash)
  // the first random numbers of similar ids are similar, so they aren't used
  for (let i = 0; i < 3; i++) random()
  const any = (words: readonly string[]): string => words[Math.floor(random() * words.length)] ?? ''
  const sex = random() < 0.5 ? 0 : 1
  const { family, men, women } = namesOf()
  const name = any(family) + any(sex ? men : women) || '无名'
  return { name, sex, job: Math.floor(random() * 3) as JOB }
}

function createBot(game: Game, life: Life): Bot {
  const {
    id,
    map,
    ground: { x, y },
    lv,
    words,
  } = life
  const { name, sex, job } = identityOf(life)
  const role = { id, account: '', name, job, sex, lv, exp: 0, created: game.date(), map, x, y }
  return new Bot(game, role, words, game.store.kept.friendlyBots?.[id])
}
