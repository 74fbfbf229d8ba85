// The message about a player's state in the arenas, and the queues for their fights.
import { type Arena, battle, duel, PRIZED_FIGHTS, tierAt } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { findCharacter } from '../../base/people/someone'
import { perGame } from '../../base/perGame'
import { runOf } from '../../base/schedule'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'
import type { Queue } from '../Queue'
import { buttonOf } from './fields'
import { single } from './league'

/** The players who wait for a fight, by the arena. */
export const queues = perGame(() => new Map<Arena, Queue>())

/** The arena that the window shows: duels or battles, whichever is open now, or else whichever has hours today. */
function arenaToday(game: Game): Arena | undefined {
  const arenas = [duel, battle]
  const day = String(new Date(game.today).getDay())
  return (
    arenas.find(({ id }) => runOf(game, id)) ??
    arenas.find(({ hours }) => hours.some(span => span.startsWith(`${day},`)))
  )
}

/** The message with a player's state in the arenas, as `tellArena` sends it. */
export function stateOf(player: Player) {
  const { game } = player
  const standing = single.of(player)
  const { rank, level, star } = tierAt(standing.step)
  const leader = findCharacter(game, game.store.kept.fifty?.best ?? '')
  const waited = [...queues(game).values()].map(queue => queue.waited(player)).find(ms => ms !== undefined)
  return {
    activityId: arenaToday(game)?.id ?? '',
    rank,
    level,
    star,
    score: standing.score,
    pkCount: Math.min(PRIZED_FIGHTS, standing.fights ?? 0),
    status: single.chest(player),
    btnStatus: buttonOf(player),
    // the player's place in the last great battle, whose winner the window shows
    zsPaiming: game.store.kept.fifty?.places?.[player.id] ?? 0,
    ...(leader && { eyePlayer: leader.sight().entry }),
    matchTime: waited === undefined ? 0 : game.date() - waited,
    rewardStatus: single.prizes(player),
  }
}
/** Sends a player his state in the arenas. */
export const tellArena = (player: Player): void => player.send(ProtoId.S_140, stateOf(player))
