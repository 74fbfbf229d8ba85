// Soul rings, bought one after the other. Their gifts are claimed like those of the other memberships.
import { table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { priceOfRing, Track } from '../../src/shop/vip/rights'
import { charge, needPrice } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import { levelOn, setLevelOn } from '../base/rights'
import { feature } from '../feature'
import { openDay } from '../world/calendar'
import { needSystem } from '../world/rules'

export default feature({
  requests: {
    // it names the ring, so that one press never pays for two
    [ProtoId.C_783](player, { lv: wanted, price: shown }) {
      needSystem(player, 'so_tequan')
      const lv = levelOn(player, Track.SOUL_RING) + 1
      const ring = table('VipCfg').find(row => row.type === Track.SOUL_RING && row.lv === lv)
      if (!ring) throw new Refusal('e_max')
      if (wanted !== lv) throw new Refusal('e_param')
      const coins = priceOfRing(ring, openDay(player.game))
      needPrice(shown, coins)
      charge(player, { coins, kind: COST_MONEY_TYPE.GOLD_ALL })
      setLevelOn(player, Track.SOUL_RING, lv)
      return null
    },
  },
})
