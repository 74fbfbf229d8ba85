// The arenas (巅峰战场): requests to sign up, matching, and the prizes and the ranking of their league.
import {
  type Arena,
  audition,
  BATTLE_SIDE,
  battle,
  duel,
  fifty,
  fiftyField,
  levelAt,
  tierAt,
} from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { BATTLE_TYPE } from '../../../src/pvp/battle/kinds'
import { type Contest, contestOf } from '../../base/fights/Contest'
import { findOpponents, mayBeCalled } from '../../base/people/recruits'
import { findCharacter, notify } from '../../base/people/someone'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'
import { needSystem } from '../../world/rules'
import { holdWar } from '../GuildWar'
import { complete, Queue } from '../Queue'
import { Audition } from './Audition'
import { Battle, sides } from './Battle'
import { Duel } from './Duel'
import { Fifty } from './Fifty'
import { battleOf, fiftyNow, signUpForFifty } from './fields'
import { single } from './league'
import { queues, stateOf, tellArena } from './state'

const SYSTEM = 'so_dianfengzhanchang'

type Sides = [Player[], Player[]]
/** An arena for which players are matched. */
interface Match {
  arena: Arena
  /** How many fight on each side. */
  size: number
  /** Ms that a player waits for others before bots fill the places. */
  patience: number
  /** Begins a fight of the two sides. Returns false if there is nobody to fight. */
  begin(game: Game, sides: Sides): boolean
}
const duels: Match = { arena: duel, size: 1, patience: 6_000, begin: beginDuel }
/** Here players wait longer: friends sign up one after the other, and want to fight in the same battle. */
const battles: Match = { arena: battle, size: BATTLE_SIDE, patience: 15_000, begin: beginBattle }

function queueOf(game: Game, { arena, size, patience, begin }: Match): Queue {
  const known = queues(game).get(arena)
  if (known) return known
  const queue = new Queue(game, {
    size,
    patience,
    strengthOf: player => single.of(player).step,
    begin: found => begin(game, found),
    tell: tellArena,
  })
  queues(game).set(arena, queue)
  return queue
}

function beginDuel(game: Game, [[red], [blue]]: Sides): boolean {
  // a player who is alone may be on either side, and fights a bot
  const player = red ?? blue
  if (!player) return false
  const { step } = single.of(player)
  const opponent = (red && blue) ?? findOpponents(game, levelAt(step), 1)[0]
  if (!opponent) return false
  const contest = new Duel(game)
  contest.step = step
  contest.begin(
    new Map([
      ['red', [player]],
      ['blue', [opponent]],
    ]),
  )
  return true
}

/** Fills both sides with bots that are about as strong as the players. */
function beginBattle(game: Game, found: Sides): boolean {
  const people = found.flat()
  const steps = people.map(player => single.of(player).step)
  const step = Math.round(steps.reduce((sum, each) => sum + each, 0) / steps.length)
  const all = complete(
    found,
    findOpponents(game, levelAt(step), BATTLE_SIDE * 2 - people.length),
    BATTLE_SIDE,
  )
  if (all.some(side => !side.length)) return false
  new Battle(game).begin(new Map(sides.map((side, i) => [side, all[i] ?? []])))
  return true
}

function signUp(player: Player, match: Match): void {
  const { game } = player
  if (!runOf(game, match.arena.id)) throw new Refusal('e_contest_closed')
  if (!single.left(player)) throw new Refusal('e_contest_count')
  if (!mayBeCalled(player)) throw new Refusal('e_contest_busy')
  const queue = queueOf(game, match)
  if (queue.hasOther(player)) throw new Refusal('e_contest_waits')
  // a request may arrive twice: pressed again, or sent again because the answer was lost
  if (queue.waited(player) === undefined) queue.join([player])
}

function enter(player: Player, contest: Contest | undefined): void {
  if (!contest?.isOpenTo(player)) throw new Refusal('e_contest_closed')
  if (!mayBeCalled(player)) throw new Refusal('e_contest_busy')
  contest.admit(player)
}

export default feature({
  ready: player => tellArena(player),
  left: player => {
    for (const queue of queues(player.game).values()) queue.leave(player)
  },
  everySecond(game) {
    for (const queue of queues(game).values()) queue.tend()
    // both are on the same map: the great battle begins once the players of the audition have left it
    holdWar(game, { id: audition.id, map: fiftyField.map }, term => new Audition(game, term))
    holdWar(game, { id: fifty.id, map: fiftyField.map }, term => new Fifty(game, term))
  },
  ends(game, id) {
    if (id === fifty.id || id === audition.id) fiftyNow(game)?.end()
    for (const [arena, queue] of queues(game))
      if (arena.id === id) for (const player of queue.clear()) notify(player, 'e_contest_gone')
  },

  requests: {
    /** The player's state in the arenas. */
    [ProtoId.C_140]: stateOf,

    /** Signs up for an arena, or enters the great battle, or returns to a battle that the player has left. */
    [ProtoId.C_144](player, { kind }) {
      needSystem(player, SYSTEM)
      if (contestOf(player)?.isOver === false) throw new Refusal('e_contest_busy')
      if (kind === BATTLE_TYPE.ONE_V_ONE) signUp(player, duels)
      else if (kind === BATTLE_TYPE.TEN_V_TEN) signUp(player, battles)
      else if (kind === BATTLE_TYPE.FIFTY) {
        signUpForFifty(player)
        // latecomers may enter at once
        tellArena(player)
      } else enter(player, kind === BATTLE_TYPE.INTO_FIFTY ? fiftyNow(player.game) : battleOf(player))
      return null
    },
    /** Leaves the queue. */
    [ProtoId.C_148](player) {
      for (const queue of queues(player.game).values()) queue.leave(player)
      return {}
    },

    /** Claims the chest of the day or the prize of a tier. */
    [ProtoId.C_142](player, claim) {
      needSystem(player, SYSTEM)
      return single.claim(player, claim)
    },

    /** The ranking, with the figures of the first three. */
    [ProtoId.C_149](player) {
      const { game } = player
      const best = single.best(game)
      const { rank, level, star } = tierAt(single.of(player).step)
      return {
        list: best.slice(0, 3).flatMap(({ id }) => findCharacter(game, id)?.sight().entry ?? []),
        dataMsg: best.map(({ name, step }, i) => {
          const tier = tierAt(step)
          return {
            name: `${game.server.id}.${name}`,
            rank: tier.rank,
            level: tier.level,
            star: tier.star,
            place: i + 1,
          }
        }),
        paiMing: single.placeOf(player),
        rank,
        level,
        star,
      }
    },
  },
})
