// Soul rings (魂环), bought one after the other. Their gifts are claimed like those of the other memberships.
import { table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { MembershipType, priceOfRing } from '../../src/shop/vip/rights'
import { charge, needPrice } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import { membershipLevel, setMembershipLevel } from '../base/rights'
import { feature } from '../feature'
import { openDay } from '../world/calendar'
import { needSystem } from '../world/rules'

export default feature({
  requests: {
    // the request names the ring, so that a repeated request doesn't buy the next one, too
    [ProtoId.C_783](player, { lv: requestedLevel, price: shownPrice }) {
      needSystem(player, 'so_tequan')
      const lv = membershipLevel(player, MembershipType.SOUL_RING) + 1
      const ring = table('VipCfg').find(row => row.type === MembershipType.SOUL_RING && row.lv === lv)
      if (!ring) throw new Refusal('e_max')
      if (requestedLevel !== lv) throw new Refusal('e_param')
      const coins = priceOfRing(ring, openDay(player.game))
      needPrice(shownPrice, coins)
      charge(player, { coins, kind: COST_MONEY_TYPE.GOLD_ALL })
      setMembershipLevel(player, MembershipType.SOUL_RING, lv)
      return null
    },
  },
})
