// The teams for fights of three against three, and the message about a player's state in these fights.
import { tierAt, trioField } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { contestsOf } from '../../base/fights/Contest'
import { perGame } from '../../base/perGame'
import { tellAll } from '../../world/attributes'
import type { Player } from '../../world/Player'
import { trios } from '../battle/league'
import type { Queue } from '../Queue'

/** All teams, each with its leader first. A player who leaves the game leaves his team, too. */
export const teams = perGame(() => new Set<Player[]>())
/** The team for these fights to which a player belongs, with its leader first. */
export const teamOf = (player: Player): Player[] | undefined =>
  [...teams(player.game)].find(members => members.includes(player))
/** The queue, once a team has signed up. */
export const waiting = perGame((): { queue?: Queue } => ({}))

/** A player's name with the id of his server, as the cross-server windows show it. */
export const realmName = ({ server, role }: Pick<Player, 'server'> & { role: { name: string } }): string =>
  `${server.id}_${role.name}`
export const entryOf = (player: Player) => ({ ...player.sight().entry, name: realmName(player) })

/** The fight that the player has left, and to which he may return. */
export const fightOf = (player: Player) =>
  [...contestsOf(player.game)].find(
    contest =>
      contest.map === trioField.map && contest.entrants.get(player.id)?.hasLeft && contest.isOpenTo(player),
  )

export function stateOf(player: Player) {
  const { game } = player
  const standing = trios.of(player)
  const waited = waiting(game).queue?.waited(player)
  return {
    status: trios.chest(player),
    // with 1 the button returns the player to his fight
    btnStatus: fightOf(player) ? 1 : 0,
    matchTime: waited === undefined ? 0 : game.date() - waited,
    score: standing.score,
    pkCount: trios.left(player),
    eyePlayer: { ...entryOf(player), wenDingRank: tierAt(standing.step).id },
    teamlist: (teamOf(player) ?? []).map(member => ({
      eyePlayer: entryOf(member),
      playerAttack: Math.round(member.force.attack[1]),
    })),
    rewardStatus: trios.prizes(player),
  }
}
/** Shows everybody who sees the player his tier. */
export const showTier = (player: Player): void =>
  tellAll(player, { [ATT.wenDingRank]: tierAt(trios.of(player).step).id })
/** Sends a player his state in the fights of three against three. */
export const tellTrio = (player: Player): void => player.send(ProtoId.S_942, stateOf(player))

/** Adds to the fights with prizes that the player has today. */
export function addTrioFights(player: Player, fights: number, count: number): void {
  const standing = trios.of(player)
  standing.more = (standing.more ?? 0) + fights * count
  tellTrio(player)
}
