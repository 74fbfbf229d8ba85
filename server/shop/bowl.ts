// The treasure bowl (聚宝盆): players can claim charms from it several times a day, and more often after a recharge.
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { MembershipType } from '../../src/shop/vip/rights'
import { addCoins } from '../base/growth/character'
import { Refusal } from '../base/Refusal'
import { membershipLevel } from '../base/rights'
import { feature } from '../feature'
import { totalsOf } from '../payment/totals'
import { openDay } from '../world/calendar'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    bowl?: {
      /** Claims of today. */
      count: number
      /** When the next one is allowed. */
      ready: number
    }
  }
}

/** The number of claims a day that need no recharge. */
const freeClaims = (): number => Number(findRow('JubaopenConstCfg', 'receiveCount')?.value ?? 0)

function stateOf({ role, game }: Player) {
  const { count = 0, ready = 0 } = role.bowl ?? {}
  return { count, time: Math.max(0, ready - game.now()) }
}

export default feature({
  prepare: player => ({ juBaoData: stateOf(player) }),

  newDay: ({ role }) => void delete role.bowl,

  requests: {
    [ProtoId.C_329](player, { id }) {
      needSystem(player, 'so_jubaolingfu')
      const { count, time } = stateOf(player)
      const claims = table('JubaopenCfg')
      const next = claims[count]
      if (!next) throw new Refusal('e_count')
      // refuses a second press of the button, or one from before midnight: its `id` names an earlier claim
      if (next.id !== id) throw new Refusal('e_got')
      if (count < freeClaims()) {
        if (player.lv < (next.level ?? 0)) throw new Refusal('e_level')
        if (time > 0) throw new Refusal('e_cd')
      } else if (openDay(player.game) < next.openDay || totalsOf(player).realToday < next.realRechargeMoney)
        throw new Refusal('e_notget')
      const isUpgraded = membershipLevel(player, MembershipType.DIAMOND) > 0
      const wait = (claims[count + 1]?.wait ?? 0) * 1000
      player.role.bowl = { count: count + 1, ready: player.game.now() + wait }
      addCoins(player, 'bindGold', isUpgraded ? next.upgradeCount : next.currencyCount)
      return stateOf(player)
    },
  },
})
