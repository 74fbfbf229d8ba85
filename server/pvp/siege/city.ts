// The sieges of the city (沙城) and of the cross-server palace (皇宫): holds them, and handles the requests about their state
// and the offices.
import { firstSiege, realmSiege, siege, type War } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { contestsOf } from '../../base/fights/Contest'
import { memberOf } from '../../base/people/guilds'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'
import { holdWar } from '../GuildWar'
import { appoint, cityMessage, OFFICES, officersOf, ownerOf, updateOffices } from './cities'
import { Realm } from './Realm'
import { Siege } from './Siege'

const siegeOf = (game: Game, { map }: War): Siege | undefined =>
  [...contestsOf(game)].filter(contest => contest instanceof Siege).find(held => held.map === map)
/** The state of a siege for a player who is there. */
function stateOf(player: Player, war: War) {
  const current = siegeOf(player.game, war)
  return current && current.region === player.region ? current.stateFor(player) : null
}
/** The ids in the schedule during which the siege of the city is held. */
const ids = [siege.id, firstSiege.id]

export default feature({
  conditions: { cityWins: 'counted' },
  record: ({ game }) => ({ gongShaFamilyId: ownerOf(game, siege)?.id ?? '' }),

  everySecond(game) {
    holdWar(game, siege, term => new Siege(game, term), ids)
    holdWar(game, realmSiege, term => new Realm(game, term))
    for (const war of [siege, realmSiege]) updateOffices(game, war)
  },
  ends(game, id) {
    if (ids.includes(id)) siegeOf(game, siege)?.end()
    else if (id === realmSiege.id) siegeOf(game, realmSiege)?.end()
  },

  requests: {
    /** The state of the siege of the city. */
    [ProtoId.C_107]: player => stateOf(player, siege),
    /** The state of the cross-server siege. */
    [ProtoId.C_192]: player => stateOf(player, realmSiege),
    /** The guild that holds the cross-server palace, and its lord. */
    [ProtoId.C_191]: ({ game }) => cityMessage(game, realmSiege, 1),
    /** The guild that holds the city, and its officers. */
    [ProtoId.C_108]: ({ game }) => cityMessage(game, siege),

    /** The lord gives an office to a member of his guild. */
    [ProtoId.C_109]({ game, id }, { office, id: member }) {
      const officers = officersOf(game, siege)
      const guild = ownerOf(game, siege)
      if (!guild || officers[0] !== id) throw new Refusal('e_war_lord')
      if (!Number.isInteger(office) || office < 1 || office >= OFFICES) throw new Refusal('e_param')
      if (officers[office] || officers.includes(member)) throw new Refusal('e_war_office')
      if (!memberOf(guild, member)) throw new Refusal('e_war_member')
      appoint(game, siege, office, member)
      return null
    },
  },
})
