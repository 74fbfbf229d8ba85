// The war for the flags (跨服夺旗战): holds it, and handles the requests about its state and the prizes of a player's points.
import { flagWar, goalPrize, goals } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { contestsOf } from '../../base/fights/Contest'
import { giveAll } from '../../base/goods/bag'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'
import type { Region } from '../../world/Region'
import type { Flag } from '../Flag'
import { GuildWar, holdWar } from '../GuildWar'
import { FlagWar } from './FlagWar'

const warOf = (game: Game): FlagWar | undefined =>
  [...contestsOf(game)].find(contest => contest instanceof FlagWar)
/** The flags of the war that is held in a region, whichever war it is. */
const flagsOn = (game: Game, region: Region | undefined): readonly Flag[] | undefined =>
  [...contestsOf(game)].filter(contest => contest instanceof GuildWar).find(war => war.region === region)
    ?.flags
function needWar(player: Player): FlagWar {
  const war = warOf(player.game)
  if (!war || war.region !== player.region) throw new Refusal('e_contest_closed')
  return war
}

export default feature({
  everySecond: game => holdWar(game, flagWar, term => new FlagWar(game, term)),
  ends(game, id) {
    if (id === flagWar.id) warOf(game)?.end()
  },
  collects(_player, _id, thing) {
    // flags aren't collected, but taken by standing in their circle
    if (thing.row.mapId === flagWar.map) throw new Refusal('e_target')
  },

  requests: {
    /** The state of the war, with the player's points. */
    [ProtoId.C_134]: player => needWar(player).stateFor(player),
    /** The ranking of the guilds. */
    [ProtoId.C_135](player) {
      const { ranking, entrants } = needWar(player)
      const camp = entrants.get(player.id)?.camp
      return {
        list: ranking.map(({ name, score }, i) => ({ rank: i + 1, name, score })),
        rank: ranking.findIndex(({ id }) => id === camp) + 1,
      }
    },
    /** The goals whose prizes the player has claimed. With `goal` it claims that one first. */
    [ProtoId.C_136](player, { goal }) {
      const war = needWar(player)
      if (goal) {
        const isReached = (goals as readonly number[]).includes(goal) && war.scoreOf(player) >= goal
        if (war.isOver || !isReached) throw new Refusal('e_fail')
        if (war.claimedGoals(player).includes(goal)) throw new Refusal('e_got')
        giveAll(player, goalPrize(goal))
        war.markClaimed(player, goal)
        player.send(ProtoId.S_134, war.stateFor(player))
      }
      return { list: war.claimedGoals(player).map(claimed => ({ goal: claimed })) }
    },
    /** The owners of the flags for the minimap, in any war that has flags. */
    [ProtoId.C_137]: ({ game, region }) => ({
      list: (flagsOn(game, region) ?? []).flatMap(({ owner, ownerName, row }) =>
        owner ? { owner, ownerName, id: row.id } : [],
      ),
    }),
  },
})
