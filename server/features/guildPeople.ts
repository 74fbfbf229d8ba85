// What those do for guilds whom the server plays: they have some of their own, come when a player founds one, and give
// a little each day, so that nobody's guild is empty.
import { grounds } from '../../content/grounds'
import { row, table } from '../../content/tables'
import { Position } from '../../src/social/guild/positions'
import { feature } from '../feature'
import type { Game } from '../Game'
import {
  each,
  type Guild,
  guildNamed,
  guildOf,
  guildsOf,
  inWorld,
  leaderOf,
  memberOf,
  roomIn,
} from '../guilds'
import { home } from '../world/maps'
import { peopleOf } from './bots'
import { found } from './guild'
import { apply, invited, welcome } from './guildMembers'
import { answer } from './guildMerge'
import { donate, raise } from './guildMoney'
import { grab, send, show } from './guildPackets'

/** Seconds from one look at the guilds to the next, and how many there are in a day. */
const PAUSE = 40
const LOOKS = 86_400 / PAUSE
const isTime = each(PAUSE * 1_000)

/** Where those live who have a mind for guilds. */
const maps = [home, ...grounds.filter(({ from }) => from > 30 && from <= 70).map(({ map }) => map)]
const MEMBERS = 6
/** So many of them join a player's guild. */
const GUESTS = 8

const own = [
  {
    ...{ name: '听雨楼', lv: 2, joinLevel: 30, isReviewed: false },
    notice: '听雨楼中无闲客。新人随来随进，每日记得捐献，攒够资金咱们就升级。',
  },
  {
    ...{ name: '烈风堂', lv: 1, joinLevel: 30, isReviewed: false },
    notice: '刚立的堂口，缺人也缺钱，就是不缺酒。来了都是兄弟！',
  },
  {
    ...{ name: '凌霄阁', lv: 3, joinLevel: 50, isReviewed: true },
    notice: '五十级以上，每日捐献，说到做到。商店已开，贡献别攒着不花。',
  },
]

export default feature({
  second(game) {
    if (!game.settings.bots || !isTime(game)) return
    const people = maps.flatMap(map => peopleOf(game, map)).filter(([, { lv }]) => lv >= 30)
    const ids = people.map(([id]) => id)
    if (!guildsOf(game).some(guild => isOwn(game, guild))) settle(game, ids)
    for (const guild of guildsOf(game)) {
      if (isOwn(game, guild)) lead(game, guild)
      else visit(game, guild, ids)
      live(game, guild)
    }
    for (const id of ids) accept(game, id)
  },
})

const isPerson = (game: Game, id = ''): boolean => game.store.kept.people?.[id] !== undefined
const isOwn = (game: Game, guild: Guild): boolean => isPerson(game, leaderOf(guild)?.id)

function settle(game: Game, people: readonly string[]): void {
  const free = people.filter(id => !guildOf(game, id))
  for (const [i, { lv, notice, name, ...terms }] of own.entries()) {
    const leader = free.shift()
    if (!leader || Object.values(game.store.kept.guilds ?? {}).some(guild => guild.name === name)) continue
    const guild = found(game, name, leader, terms)
    Object.assign(guild, { lv, notice })
    // who stands beside each other in the world is not always of one guild
    for (const id of free.filter((_, at) => at % (own.length + 1) === i).slice(0, MEMBERS - 1)) {
      free.splice(free.indexOf(id), 1)
      welcome(game, guild, id)
    }
    for (const [at, rank] of [Position.VICE, Position.ELDER].entries()) {
      const member = guild.members[at + 1]
      if (member) member.rank = rank
    }
    for (const { id } of guild.members) give(game, guild, id)
  }
}

/** Gives what everybody has. */
function give(game: Game, guild: Guild, id: string): void {
  const [gift] = table('FamilyJuanxianCfg')
  if (gift) donate(game, guild, id, gift)
}

/** It answers all who knock, and grows as soon as it can. */
function lead(game: Game, guild: Guild): void {
  for (const id of guild.applicants ?? [])
    if (roomIn(guild) > 0) {
      guild.applicants = guild.applicants?.filter(one => one !== id) ?? []
      if (!guildOf(game, id)) welcome(game, guild, id)
    }
  for (const id of guild.suitors ?? []) {
    const suitor = guildNamed(game, id)
    answer(game, guild, id, suitor !== undefined && roomIn(guild) >= suitor.members.length)
  }
  const leader = leaderOf(guild)
  const cost = row('FamilyUpLvCfg', guild.lv)?.cost
  if (leader && cost && guild.money >= cost) raise(game, guild, leader)
}

/** Now and then somebody wants to join a player's guild: the first soon, the others over the next hours. */
function visit(game: Game, guild: Guild, people: readonly string[]): void {
  const { random } = game.settings
  const guests = [...guild.members.map(({ id }) => id), ...(guild.applicants ?? [])].filter(id =>
    isPerson(game, id),
  )
  if (guests.length >= Math.min(GUESTS, roomIn(guild)) || random() > 1 / (1 + 4 * guests.length)) return
  const free = people.filter(
    id =>
      !guildOf(game, id) &&
      !guests.includes(id) &&
      !guild.unwanted?.includes(id) &&
      (game.store.kept.people?.[id]?.lv ?? 0) >= guild.joinLevel,
  )
  const guest = free[Math.floor(random() * free.length)]
  if (guest) apply(game, guild, guest)
}

/** Its people give a little about once a day, look in, and are glad about red packets. */
function live(game: Game, guild: Guild): void {
  const { random } = game.settings
  for (const member of guild.members.filter(({ id }) => isPerson(game, id))) {
    if (random() < 1 / LOOKS) give(game, guild, member.id)
    if (random() < 10 / LOOKS) member.seen = game.date()
    const body = inWorld(game, member.id)
    if (!body) continue
    const packet = guild.packets?.find(
      ({ left, taken }) => left.length > 1 && !taken.some(({ id }) => id === member.id),
    )
    if (packet && random() < 0.2) {
      grab(packet, body)
      show(game, guild)
    }
    if (member.rank === Position.LEADER && random() < 1 / LOOKS) send(game, guild, body, 10, 100)
  }
}

/** Whoever has no guild comes gladly when a player asks. */
function accept(game: Game, id: string): void {
  const body = inWorld(game, id)
  const [wanted] = body && !guildOf(game, id) ? invited(body) : []
  const guild = wanted && guildNamed(game, wanted)
  if (guild && !memberOf(guild, id) && roomIn(guild) > 0) welcome(game, guild, id)
}
