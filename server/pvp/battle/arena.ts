// The arenas: matching, chests, prizes of the tiers, and the ranking.
import { chestOf, duel, FIGHTS, levelAt, tierAt, tierPrize } from '../../../content/arenas'
import { ProtoId } from '../../../protocol/ids'
import { BATTLE_TYPE } from '../../../src/pvp/battle/kinds'
import { giveAll } from '../../bag'
import { contestOf } from '../../Contest'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { notify } from '../../people'
import { Queue } from '../../Queue'
import { Refusal } from '../../Refusal'
import { mayBeCalled, recruit } from '../../recruits'
import { isGame, runOf } from '../../schedule'
import type { Player } from '../../world/Player'
import { needSystem } from '../../world/rules'
import { Duel } from './Duel'
import { best, placeOf, prizeState, standingOf } from './ladder'
import { queues, stateOf, tellArena } from './state'

const SYSTEM = 'so_dianfengzhanchang'
/** So long somebody waits for other players before the server plays one. */
const PATIENCE = 6_000

const [CHEST, TIER] = [1, 2]

function queueOf(game: Game): Queue {
  const known = queues(game).get(duel)
  if (known) return known
  const queue = new Queue(game, {
    size: 1,
    patience: PATIENCE,
    strengthOf: player => standingOf(player).step,
    begin: sides => beginDuel(game, sides),
  })
  queues(game).set(duel, queue)
  return queue
}

function beginDuel(game: Game, [[red], [blue]]: [Player[], Player[]]): void {
  const player = red ?? blue
  if (!player) return
  const { step } = standingOf(player)
  const other = (red && blue) ?? recruit(game, levelAt(step), 1)[0]
  if (!other) {
    queueOf(game).join([player])
    return
  }
  const contest = new Duel(game)
  contest.step = step
  contest.begin(
    new Map([
      ['red', [player]],
      ['blue', [other]],
    ]),
  )
}

function signUp(player: Player): void {
  const { game } = player
  if (!runOf(game, duel.id)) throw new Refusal('e_contest_closed')
  if ((standingOf(player).fights ?? 0) >= FIGHTS) throw new Refusal('e_contest_count')
  if (!mayBeCalled(player)) throw new Refusal('e_contest_busy')
  const queue = queueOf(game)
  // it was asked for twice, or the answer was lost
  if (queue.waited(player) === undefined) queue.join([player])
}

export default feature({
  ready: player => tellArena(player),
  left: player => {
    for (const queue of queues(player.game).values()) queue.leave(player)
  },
  newDay(player) {
    // whoever comes now hears of it anyway
    if (player.region) tellArena(player)
  },
  second(game) {
    for (const queue of queues(game).values()) queue.tend()
  },
  begins(game, id) {
    if (isGame(id)) tellAll(game, id)
  },
  ends(game, id) {
    for (const [arena, queue] of queues(game))
      if (arena.id === id) for (const player of queue.clear()) notify(player, 'e_contest_gone')
    tellAll(game, id)
  },

  requests: {
    [ProtoId.C_140]: stateOf,

    [ProtoId.C_144](player, { intValue: kind }) {
      needSystem(player, SYSTEM)
      if (contestOf(player)?.isOver === false) throw new Refusal('e_contest_busy')
      if (kind !== BATTLE_TYPE.ONE_V_ONE) throw new Refusal('e_contest_closed')
      signUp(player)
      return null
    },
    [ProtoId.C_148](player) {
      for (const queue of queues(player.game).values()) queue.leave(player)
      return {}
    },

    [ProtoId.C_142](player, { intValue: kind, intValue2: rank, intValue3: level }) {
      needSystem(player, SYSTEM)
      const own = standingOf(player)
      if (kind === CHEST) {
        if (own.chest || !own.fights) throw new Refusal(own.chest ? 'e_got' : 'e_fail')
        const tier = tierAt(own.step)
        giveAll(player, chestOf(tier.rank, tier.level))
        own.chest = true
      } else {
        if (kind !== TIER || prizeState(own, rank, level) !== 1) throw new Refusal('e_fail')
        giveAll(player, tierPrize(rank, level))
        own.got = [...(own.got ?? []), `${rank}_${level}`]
      }
      return { intValue1: kind, intValue2: rank, intValue3: level, intValue4: 2 }
    },

    [ProtoId.C_149](player) {
      const { game } = player
      const first = best(game)
      const { rank, level, star } = tierAt(standingOf(player).step)
      return {
        list: first.slice(0, 3).map(({ player }) => player.sight().entry),
        dataMsg: first.map(({ player, step }, i) => {
          const tier = tierAt(step)
          return {
            strValue: player.fullName,
            intValue2: tier.rank,
            intValue3: tier.level,
            intValue4: tier.star,
            intValue5: i + 1,
          }
        }),
        paiMing: placeOf(game, player.id),
        rank,
        level,
        star,
      }
    },
  },
})

function tellAll(game: Game, id: string): void {
  if (id.startsWith('hd_')) for (const player of game.players.values()) tellArena(player)
}
