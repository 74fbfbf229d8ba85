// Talismans that give their user a buff for a while. They work against monsters only: in a duel they would decide it.

import { Refusal } from '../base/Refusal'
import { feature } from '../feature'

export default feature({
  effects: {
    M_AddBuff(player, _number, _count, [buff, time]) {
      if (player.isDuelling) throw new Refusal('e_duel_item')
      player.buffs.add(String(buff), Number(time), player)
    },
  },
})
