// The siege of the city: when it is held, whose the city is, and who has its offices.
import { firstSiege, realmSiege, siege, type War } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { contestsOf } from '../../base/fights/Contest'
import { memberOf } from '../../base/people/guilds'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'
import { holdWar } from '../GuildWar'
import { appoint, cityMessage, OFFICES, officersOf, ownerOf, tendOffices } from './cities'
import { Realm } from './Realm'
import { Siege } from './Siege'

const siegeOf = (game: Game, { map }: War): Siege | undefined =>
  [...contestsOf(game)].find((one): one is Siege => one instanceof Siege && one.map === map)
function stateOf(player: Player, war: War) {
  const held = siegeOf(player.game, war)
  return held && held.region === player.region ? held.stateFor(player) : null
}
const ids = [siege.id, firstSiege.id]

export default feature({
  conditions: { cityWins: 'counted' },
  record: ({ game }) => ({ gongShaFamilyId: ownerOf(game, siege)?.id ?? '' }),

  everySecond(game) {
    holdWar(game, siege, term => new Siege(game, term), ids)
    holdWar(game, realmSiege, term => new Realm(game, term))
    for (const war of [siege, realmSiege]) tendOffices(game, war)
  },
  ends(game, id) {
    if (ids.includes(id)) siegeOf(game, siege)?.end()
    else if (id === realmSiege.id) siegeOf(game, realmSiege)?.end()
  },

  requests: {
    [ProtoId.C_107]: player => stateOf(player, siege),
    [ProtoId.C_192]: player => stateOf(player, realmSiege),
    [ProtoId.C_191]: ({ game }) => cityMessage(game, realmSiege, 1),
    [ProtoId.C_108]: ({ game }) => cityMessage(game, siege),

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
