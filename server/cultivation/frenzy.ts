// Frenzy (狂暴之力): bonus damage and protection that the player buys and keeps until another player defeats him.
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { frenzyPrice } from '../../src/cultivation/vocation/price'
import { charge } from '../base/goods/price'
import { changeAndTell } from '../base/growth/attributes'
import { Refusal } from '../base/Refusal'
import { addLoss } from '../combat/death'
import { feature } from '../feature'
import { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    isFrenzied?: true
  }
}

const constant = (id: string): string => String(findRow('ConstCfg', id)?.value ?? '')
const BUFF = constant('kuangBaoZhiLiBuff')
const { attack = 0, shield = 0 } = findRow('BuffCfg', BUFF) ?? {}

export default feature({
  attributes: {
    [ATT.attr_DamageAdd]: ({ isFrenzied }) => (isFrenzied ? attack : 0),
    [ATT.attr_DamageSub]: ({ isFrenzied }) => (isFrenzied ? shield : 0),
  },
  everyTurn(player) {
    if (player.role.isFrenzied) player.buffs.keep(BUFF)
  },
  killed(victim, killer) {
    if (!(victim instanceof Player && killer instanceof Player) || killer === victim) return
    if (!victim.role.isFrenzied) return
    changeAndTell(victim, () => void delete victim.role.isFrenzied)
    addLoss(victim, 'e_frenzy_lost')
  },
  requests: {
    [ProtoId.C_325](player) {
      const { role } = player
      if (role.isFrenzied) throw new Refusal('e_got')
      if (player.isDead) throw new Refusal('e_dead')
      const { kind, price } = frenzyPrice(constant('jiHuoKbzlCost'))
      charge(player, { coins: price, kind })
      changeAndTell(player, () => (role.isFrenzied = true))
      player.buffs.keep(BUFF)
      return null
    },
  },
})
