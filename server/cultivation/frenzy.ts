// Frenzy, which one buys, and keeps until another player takes it.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { frenzyPrice } from '../../src/cultivation/vocation/price'
import { noteCost } from '../combat/death'
import { feature } from '../feature'
import { charge } from '../price'
import { Refusal } from '../Refusal'
import { Player } from '../world/Player'

declare module '../Role' {
  interface Role {
    isFrenzied?: true
  }
}

const constant = (id: string): string => String(row('ConstCfg', id)?.value ?? '')
const BUFF = constant('kuangBaoZhiLiBuff')
/** It has no end of its own: what lasts for more than a year is told as lasting for good. */
const FOR_GOOD = 100 * 365 * 86_400_000

export default feature({
  // states end with a death or a journey to another server; this one comes back
  turn(player) {
    if (player.role.isFrenzied && !player.isDead && !player.buffs.has(BUFF))
      player.buffs.add(BUFF, FOR_GOOD, player)
  },
  killed(victim, killer) {
    if (!(victim instanceof Player && killer instanceof Player) || killer === victim) return
    if (!victim.role.isFrenzied) return
    delete victim.role.isFrenzied
    noteCost(victim, 'e_frenzy_lost')
  },
  requests: {
    [ProtoId.C_325](player) {
      const { role } = player
      if (role.isFrenzied) throw new Refusal('e_got')
      if (player.isDead) throw new Refusal('e_dead')
      const { kind, price } = frenzyPrice(constant('jiHuoKbzlCost'))
      charge(player, { coins: price, kind })
      role.isFrenzied = true
      player.buffs.add(BUFF, FOR_GOOD, player)
      return null
    },
  },
})
