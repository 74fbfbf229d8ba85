// Teams of three, and what each of them knows.
import { tierAt, trioField } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { contestsOf } from '../../base/fights/Contest'
import { perGame } from '../../base/perGame'
import { tellAll } from '../../world/attributes'
import type { Player } from '../../world/Player'
import { trios } from '../battle/league'
import type { Queue } from '../Queue'

/** The leader first. They last as long as their players are there. */
export const teams = perGame(() => new Set<Player[]>())
export const teamOf = (player: Player): Player[] | undefined =>
  [...teams(player.game)].find(members => members.includes(player))
/** Who waits for a fight. */
export const waiting = perGame((): { queue?: Queue } => ({}))

/** A name with its server, as windows of several servers have it. */
export const realmName = ({ server, role }: Pick<Player, 'server'> & { role: { name: string } }): string =>
  `${server.id}_${role.name}`
export const entryOf = (player: Player) => ({ ...player.sight().entry, name: realmName(player) })

/** The fight that a player has left, and to which he may come back. */
export const fightOf = (player: Player) =>
  [...contestsOf(player.game)].find(
    one => one.map === trioField.map && one.entrants.get(player.id)?.hasLeft && one.isOpenTo(player),
  )

export function stateOf(player: Player) {
  const { game } = player
  const own = trios.of(player)
  const waited = waiting(game).queue?.waited(player)
  return {
    status: trios.chest(player),
    btnStatus: fightOf(player) ? 1 : 0,
    matchTime: waited === undefined ? 0 : game.date() - waited,
    score: own.score,
    pkCount: trios.left(player),
    eyePlayer: { ...entryOf(player), wenDingRank: tierAt(own.step).id },
    teamlist: (teamOf(player) ?? []).map(one => ({
      eyePlayer: entryOf(one),
      playerAttack: Math.round(one.force.attack[1]),
    })),
    rewardStatus: trios.prizes(player),
  }
}
/** Others see how high a player stands. */
export const showTier = (player: Player): void =>
  tellAll(player, { [ATT.wenDingRank]: tierAt(trios.of(player).step).id })
export const tellTrio = (player: Player): void => player.send(ProtoId.S_942, stateOf(player))

/** Adds to the fights that are open to a player today. */
export function addTrioFights(player: Player, fights: number, count: number): void {
  const own = trios.of(player)
  own.more = (own.more ?? 0) + fights * count
  tellTrio(player)
}
