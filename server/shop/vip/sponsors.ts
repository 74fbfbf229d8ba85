// Sponsors (赞助): three memberships that players buy for good, and a title for having all of them.
import { findRow } from '../../../content/tables'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { Luck, luckyStar, sponsorships, tiers } from '../../../src/shop/vip/rights'
import { giveTitle } from '../../base/growth/titles'
import { Refusal } from '../../base/Refusal'
import { membershipLevel, setMembershipLevel } from '../../base/rights'
import { feature } from '../../feature'
import { tell } from '../../world/attributes'
import type { Player } from '../../world/Player'
import { shareOf, updateVip } from './vip'

declare module '../../base/Role' {
  interface Role {
    /** Whether the character has claimed the title for having all sponsorships. */
    hasLuckyStar?: true
  }
}

function luckOf(player: Player): Luck {
  if (player.role.hasLuckyStar) return Luck.CLAIMED
  return tiers.every(tier => membershipLevel(player, tier)) ? Luck.WAITS : Luck.NOT_EARNED
}

/** Gives the player a sponsorship for good. */
export function sponsor(player: Player, tier: (typeof tiers)[number]): void {
  setMembershipLevel(player, tier, 1)
  // the highest sponsorship, the king's, includes a VIP level
  updateVip(player)
  if (luckOf(player) === Luck.WAITS) tell(player, { [ATT.zanZhuLuckyStatus]: Luck.WAITS })
}

export default feature({
  record: player => ({ zanZhuLuckyStatus: luckOf(player) }),

  sells(player, { product: { id } }) {
    const tier = tiers.find(known => sponsorships[known] === String(id))
    if (!tier) return undefined
    const { showitems = [] } = findRow('VipCfg', `${tier}_1`) ?? {}
    return {
      isGone: membershipLevel(player, tier) > 0,
      things: showitems.map(text => shareOf(player, text)),
      give: () => sponsor(player, tier),
    }
  },

  requests: {
    [ProtoId.C_1084](player) {
      const luck = luckOf(player)
      if (luck !== Luck.WAITS) throw new Refusal(luck === Luck.CLAIMED ? 'e_got' : 'e_notget')
      player.role.hasLuckyStar = true
      if (!player.role.titles?.[luckyStar]) giveTitle(player, luckyStar)
      return null
    },
  },
})
