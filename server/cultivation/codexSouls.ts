// Souls of weak bosses: taken by a skill, refined for a while, and cards then. What was taken stays until it is taken out.
import { cards, REFINING, SOUL } from '../../content/cultivation/codex'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { SKILL_TUJIANSHEHUN } from '../../src/config/constants'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { countOf, free, give, itemNamed, needRoomFor, remove, type Share, take } from '../base/goods/bag'
import { charge } from '../base/goods/price'
import { retell } from '../base/growth/attributes'
import { notify } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'
import { codexNumber, needCodex } from './codex'

interface Soul {
  uuid: string
  /** The card that it becomes, and how many of it. */
  card: string
  count: number
  until: number
  /** Its owner was told that it is ready. */
  isTold?: true
}
declare module '../base/Role' {
  interface Role {
    souls?: Soul[]
    /** How many souls were taken out today, and how many of them by what one buys for that. */
    refined?: { all: number; bought: number }
    /** What it has learned about souls. */
    soulExp?: number
  }
}

const PLACES = 6
const MINUTE = 60_000
/** The part of its life below which a monster's soul can be taken. */
const WEAK = 0.2

/** Players who have taken a monster's soul. Its successor has a new one. */
const robbed = new WeakMap<Monster, Set<string>>()

export default feature({
  attributes: { [ATT.sheHunExp]: role => role.soulExp ?? 0 },

  used(player, skill, target) {
    if (skill.id !== SKILL_TUJIANSHEHUN || !(target instanceof Monster) || !target.row.isshehun) return
    const card = cards.find(({ monster }) => monster === target.row.id)
    if (!card || target.hp > WEAK * target.force.maxHp) return
    const { role, game } = player
    const souls = role.souls ?? []
    const taken = robbed.get(target) ?? new Set()
    if (taken.has(player.id)) notify(player, 'e_codex_taken')
    else if (souls.length >= PLACES) notify(player, 'e_codex_full')
    else if (game.settings.random() * 100 >= (skill.catches ?? 0)) notify(player, 'e_codex_missed')
    else {
      robbed.set(target, taken.add(player.id))
      const minutes = SOUL.minutes[card.grade - 1] ?? 0
      const last = Math.max(0, ...souls.map(({ uuid }) => Number(uuid)))
      const soul: Soul = {
        uuid: String(last + 1),
        card: card.id,
        count: SOUL.cards,
        until: game.now() + minutes * MINUTE,
      }
      role.souls = [...souls, soul]
      notify(player, 'e_codex_soul', card.name)
      tell(player)
    }
  },

  everyTurn(player, now) {
    const ready = player.role.souls?.filter(({ until, isTold }) => until <= now && !isTold) ?? []
    for (const soul of ready) soul.isTold = true
    if (ready.length) tell(player)
  },

  newDay: ({ role }) => void delete role.refined,

  requests: {
    [ProtoId.C_877]: infoOf,

    [ProtoId.C_875](player, { uuid }) {
      needCodex(player)
      const { role, game } = player
      const soul = soulOf(player, uuid)
      if (soul.until > game.now()) throw new Refusal('e_codex_early')
      const { all, bought } = role.refined ?? { all: 0, bought: 0 }
      const isFree = all - bought < codexNumber('freeCount')
      if (!isFree && !countOf(player, REFINING)) throw new Refusal('e_codex_times')
      const things: Share[] = [[free(soul.card), soul.count]]
      needRoomFor(player, things)
      if (!isFree) take(player, REFINING, 1)
      role.refined = { all: all + 1, bought: bought + Number(!isFree) }
      role.souls = role.souls?.filter(one => one !== soul) ?? []
      for (const [id, count] of things) give(player, id, count)
      tell(player)
      return null
    },

    // each minute that has begun costs something
    [ProtoId.C_874](player, { uuid }) {
      needCodex(player)
      const soul = soulOf(player, uuid)
      const now = player.game.now()
      if (soul.until > now) {
        const minutes = Math.ceil((soul.until - now) / MINUTE)
        charge(player, { coins: minutes * codexNumber('kslhgold'), kind: COST_MONEY_TYPE.GOLD_ALL })
        Object.assign(soul, { until: now, isTold: true })
      }
      tell(player)
      return { isWaiting: 0 }
    },

    [ProtoId.C_879](player, { list }) {
      needCodex(player)
      const { role } = player
      const things = [...new Set(list)].map(realId => {
        const item = itemNamed(player, realId)
        const lesson = item && row('TuJianLianWuCfg', item.id)
        if (!item || !lesson) throw new Refusal('e_item')
        return { item, exp: lesson.exp * item.count }
      })
      if (!things.length) throw new Refusal('e_param')
      remove(
        player,
        things.map(({ item }) => item),
      )
      const learned = things.reduce((sum, { exp }) => sum + exp, 0)
      retell(player, () => (role.soulExp = (role.soulExp ?? 0) + learned))
      return null
    },
  },
})

function soulOf({ role }: Player, uuid: string): Soul {
  const soul = role.souls?.find(soul => soul.uuid === uuid)
  if (!soul) throw new Refusal('e_got')
  return soul
}

function infoOf(player: Player) {
  const { role, game } = player
  const { all, bought } = role.refined ?? { all: 0, bought: 0 }
  return {
    list: (role.souls ?? []).map(({ uuid, card, count, until }) => ({
      id: card,
      uuid,
      itemId: card,
      itemCount: count,
      surplusTime: Math.max(0, Math.ceil(until - game.now())),
    })),
    // what lies in the bag is as good as used
    buycount: bought + countOf(player, REFINING),
    count: all,
  }
}
const tell = (player: Player): void => player.send(ProtoId.S_877, infoOf(player))
