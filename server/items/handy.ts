// Charms that put whoever uses them into a state for a while. They help against monsters: among equals they would decide.
import { feature } from '../feature'
import { Refusal } from '../Refusal'

export default feature({
  effects: {
    M_AddBuff(player, _number, _count, [buff, time]) {
      if (player.isDuelling) throw new Refusal('e_duel_item')
      player.buffs.add(String(buff), Number(time), player)
    },
  },
})
