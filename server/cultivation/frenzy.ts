// Frenzy, which one buys, and keeps until another player takes it.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { frenzyPrice } from '../../src/cultivation/vocation/price'
import { charge } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import { noteCost } from '../combat/death'
import { feature } from '../feature'
import { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    isFrenzied?: true
  }
}

const constant = (id: string): string => String(row('ConstCfg', id)?.value ?? '')
const BUFF = constant('kuangBaoZhiLiBuff')

export default feature({
  turn(player) {
    if (player.role.isFrenzied) player.buffs.keep(BUFF)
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
      player.buffs.keep(BUFF)
      return null
    },
  },
})
