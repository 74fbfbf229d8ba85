// The war for the four lands (领土争夺战): holds it, and handles the requests about its state.
import { territory } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { contestsOf } from '../../base/fights/Contest'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { holdWar } from '../GuildWar'
import { landsOf, TerritoryWar } from './TerritoryWar'

const warOf = (game: Game): TerritoryWar | undefined =>
  [...contestsOf(game)].find(contest => contest instanceof TerritoryWar)

export default feature({
  everySecond: game => holdWar(game, territory, term => new TerritoryWar(game, term)),
  ends(game, id) {
    if (id === territory.id) warOf(game)?.end()
  },
  collects(_player, _id, thing) {
    // flags aren't collected, but taken by standing in their circle
    if (thing.row.mapId === territory.map) throw new Refusal('e_target')
  },

  requests: {
    /** The lands and their guilds. */
    [ProtoId.C_129]: ({ game }) => ({ list: landsOf(game, warOf(game)?.owners) }),
    /** The state of the war for players who are there. */
    [ProtoId.C_130](player) {
      const war = warOf(player.game)
      if (!war || war.region !== player.region) throw new Refusal('e_contest_closed')
      return war.stateNow()
    },
  },
})
