// The bonfire in the desert (大漠篝火): holds its evenings, and handles the requests of players there.
import { bonfire, tinder } from '../../../content/pvp/bonfire'
import { ProtoId } from '../../../protocol/ids'
import { FAKE_ITEM } from '../../../src/items/things/ItemConst'
import { contestsOf } from '../../base/fights/Contest'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'
import { holdWar } from '../GuildWar'
import { Evening } from './Evening'

const fireOf = (game: Game): Evening | undefined =>
  [...contestsOf(game)].find(contest => contest instanceof Evening)
function needFire(player: Player): Evening {
  const fire = fireOf(player.game)
  if (!fire || fire.region !== player.region) throw new Refusal('e_contest_closed')
  return fire
}

export default feature({
  conditions: { torches: 'counted' },
  record: player => ({ campFireCount: fireOf(player.game)?.torchesOf(player) }),
  everySecond: game => holdWar(game, bonfire, term => new Evening(game, term)),
  ends(game, id) {
    if (id === bonfire.id) fireOf(game)?.end()
  },

  collects(player, id) {
    if (id === tinder.id) needFire(player).needRoom(player)
  },
  did(player, deed, id) {
    if (deed === 'gathered' && id === tinder.id) needFire(player).addTorch(player)
  },

  requests: {
    /** The state of the fire; with `torches` throws so many into it first. */
    [ProtoId.C_181](player, { torches }) {
      const fire = needFire(player)
      const gain = torches ? fire.feed(player, torches) : 0
      return fire.stateNow(gain ? `${FAKE_ITEM.MONEY_BIND},${gain}` : '')
    },
  },
})
