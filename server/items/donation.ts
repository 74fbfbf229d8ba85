// Gear that is given away for a reward, a few times a day.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { MOST, maxScore, TRIPLE } from '../../src/items/donation/rules'
import { BAG, giveAll, needRoomFor, remove } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import { countOne, timesLeft } from '../base/rights'
import { feature } from '../feature'
import { totalsOf } from '../payment/totals'
import { needSystem } from '../world/rules'

const usual = (): number => Number(row('ConstCfg', 'juanXianCount')?.value)

export default feature({
  requests: {
    [ProtoId.C_339](player, { equipList, type }) {
      needSystem(player, 'so_zhuangbeijuanxian')
      const { role } = player
      if (timesLeft(player, 'donations', usual()) <= 0) throw new Refusal('e_count')
      if (type === TRIPLE && !totalsOf(player).realToday) throw new Refusal('e_notget')
      const named = new Set(equipList.map(({ realId }) => realId))
      const gifts = role.items?.filter(item => item.currentIndexX === BAG && named.has(item.realId)) ?? []
      if (gifts.length !== equipList.length || gifts.length > MOST) throw new Refusal('e_item')
      const worth = gifts.map(({ id }) => row('EquipCfg', id)?.donate ?? 0)
      if (worth.includes(0) || worth.reduce((sum, one) => sum + one, 0) < maxScore)
        throw new Refusal('e_notget')
      const times = type === TRIPLE ? 3 : 1
      const rewards = (row('DonateCfg', maxScore)?.itemMsg ?? []).map(
        ([id, count]) => [id, count * times] as const,
      )
      needRoomFor(player, rewards, gifts.length)

      remove(player, gifts)
      giveAll(player, rewards)
      return { count: countOne(player, 'donations', usual()) }
    },
  },
})
