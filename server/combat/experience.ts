// The experience for killing a monster, for all players who have taken part.

import { exp } from '../../content/progression'
import { huntersOf, worthFor } from '../base/fights/hunt'
import { giveExp } from '../base/growth/character'
import { bonusOf } from '../base/rights'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import { pillFactorOf } from '../items/pills'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'

/** The event that doubles the experience of each kill. The bonus of a pill is added to that. */
const DOUBLE = 'hd_shuangbei'

/** The experience that a player gets, including his VIP bonus. */
export const expFor = (player: Player, amount: number): number =>
  Math.round(amount * (1 + bonusOf(player, 'moreExp') / 100))

export default feature({
  killed(victim) {
    if (!(victim instanceof Monster)) return
    const { region, row } = victim
    const eventFactor = region && runOf(region.game, DOUBLE) ? 2 : 1
    for (const [player, part] of huntersOf(victim)) {
      const rank = victim.rankFor(player)
      // a monster that adapts to each player's level gives the experience for that level
      const levelFactor = rank === victim.rank ? 1 : exp(1, rank) / exp(1, victim.rank)
      const factor = eventFactor + pillFactorOf(player) - 1
      // `part` is the player's share before it is reduced for a monster that is too easy for him
      const gain = expFor(player, (row.exp ?? 0) * levelFactor * part * worthFor(player.lv, rank)) * factor
      // bots don't grow by hunting: the server raises them to a level, together with their gear (`Bot.raiseTo`)
      if (gain > 0 && !player.isDead && !player.isBot) giveExp(player, gain)
    }
  },
})
