// Gear that is given away for a reward, a few times a day.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { MOST, maxScore, TRIPLE } from '../../src/items/donation/rules'
import { feature } from '../feature'
import { totalsOf } from '../payment/totals'
import { Refusal } from '../Refusal'
import { tell } from '../world/attributes'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'
import { BAG, give, needRoom, spend } from './bag'

declare module '../Role' {
  interface Role {
    /** Donations of today. */
    donations?: number
  }
}

const tellCount = (player: Player): void =>
  tell(player, { [ATT.net_equipJuanXianCount]: player.role.donations ?? 0 })
/** Without a word the client knows of none. */
function tellIfAny(player: Player): void {
  if (player.role.donations) tellCount(player)
}

export default feature({
  ready: tellIfAny,
  returned: tellIfAny,
  // Whoever is in no region hears nothing here; tellIfAny stays silent later too, which the client
  // takes for none.
  newDay(player) {
    if (!player.role.donations) return
    delete player.role.donations
    if (player.region) tellCount(player)
  },

  requests: {
    // All checks come before the first gift is spent, since a refusal halfway would cost the
    // player gear without a reward.
    [ProtoId.C_339](player, { equipList, type }) {
      needSystem(player, 'so_zhuangbeijuanxian')
      const { role } = player
      const done = role.donations ?? 0
      if (done >= Number(row('ConstCfg', 'juanXianCount')?.value)) throw new Refusal('e_count')
      if (type === TRIPLE && !totalsOf(player).realToday) throw new Refusal('e_notget')
      // The set folds doubles: an id named twice finds one item for two entries, the lengths
      // differ and the request is refused, as it is for gear outside the bag.
      const named = new Set(equipList.map(({ strValue }) => strValue))
      const gifts = role.items?.filter(item => item.currentIndexX === BAG && named.has(item.realId)) ?? []
      if (gifts.length !== equipList.length || gifts.length > MOST) throw new Refusal('e_item')
      const worth = gifts.map(({ id }) => row('EquipCfg', id)?.donate ?? 0)
      // One piece worth nothing spoils the whole offer, even when the others reach the score.
      if (worth.includes(0) || worth.reduce((sum, one) => sum + one, 0) < maxScore)
        throw new Refusal('e_notget')
      const rewards = row('DonateCfg', maxScore)?.itemMsg ?? []
      const times = type === TRIPLE ? 3 : 1
      // The gifts leave their places first, so 3 rewards for 2 gifts need room for 1 more.
      needRoom(player, Math.max(0, rewards.length - gifts.length))

      for (const gift of gifts) spend(player, gift)
      for (const [id, count] of rewards) give(player, id.replace('_', ''), count * times)
      // A triple donation counts as one too.
      role.donations = done + 1
      return { intValue: role.donations }
    },
  },
})
