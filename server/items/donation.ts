// Donating gear (装备捐献): ten pieces or so for a reward, a few times a day.
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { MOST_PIECES, maxScore, TRIPLE } from '../../src/items/donation/rules'
import { BAG, giveAll, needRoomFor, remove } from '../base/goods/bag'
import { Refusal } from '../base/Refusal'
import { countOne, timesLeft } from '../base/rights'
import { feature } from '../feature'
import { totalsOf } from '../payment/totals'
import { needSystem } from '../world/rules'

/** The donations a day of a player without a membership. */
const usualTimes = (): number => Number(findRow('ConstCfg', 'juanXianCount')?.value)

export default feature({
  requests: {
    [ProtoId.C_339](player, { equipList, type }) {
      needSystem(player, 'so_zhuangbeijuanxian')
      const { role } = player
      if (timesLeft(player, 'donations', usualTimes()) <= 0) throw new Refusal('e_count')
      if (type === TRIPLE && !totalsOf(player).realToday) throw new Refusal('e_notget')
      const ids = new Set(equipList.map(({ realId }) => realId))
      const gifts = role.items?.filter(item => item.currentIndexX === BAG && ids.has(item.realId)) ?? []
      if (gifts.length !== equipList.length || gifts.length > MOST_PIECES) throw new Refusal('e_item')
      const points = gifts.map(({ id }) => findRow('EquipCfg', id)?.donate ?? 0)
      // a donation needs the full score, which is the only one with a reward
      const score = points.reduce((sum, each) => sum + each, 0)
      if (points.includes(0) || score < maxScore) throw new Refusal('e_notget')
      const times = type === TRIPLE ? 3 : 1
      const rewards = (findRow('DonateCfg', maxScore)?.itemMsg ?? []).map(
        ([id, count]) => [id, count * times] as const,
      )
      needRoomFor(player, rewards, gifts.length)

      remove(player, gifts)
      giveAll(player, rewards)
      return { count: countOne(player, 'donations', usualTimes()) }
    },
  },
})
