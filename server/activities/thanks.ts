// What the gifts of a server ask for, beside what everybody does: real money that was paid meanwhile, and one's guild.
import { count, countToday, look } from '../activities'
import { feature } from '../feature'
import { guildOf } from '../guilds'
import { totalsOf } from '../payment/totals'
import type { Player } from '../world/Player'

declare module '../Role' {
  interface Role {
    /** The cents of real money that activities have heard of. */
    countedMoney?: number
  }
}

const guildLevel = ({ game, id }: Player): number => guildOf(game, id)?.lv ?? 0
/** Of the guild of each player, when it was looked at last. */
const seen = new WeakMap<Player, number>()

export default feature({
  conditions: {
    payYuan: 'counted',
    payCents: 'counted',
    payDays: 'counted',
    guildLevel,
  },
  counts: { kf_zzhl: (player, days) => `${totalsOf(player).realToday};${days}` },

  // one founds a guild, is let in by others, or rises with them
  asked(player) {
    const level = guildLevel(player)
    if (level !== (seen.get(player) ?? 0)) look(player, 'guildLevel')
    seen.set(player, level)
  },

  // what was paid before there were these gifts is no news
  came(player) {
    player.role.countedMoney ??= totalsOf(player).real
  },
  paid(player) {
    const { real } = totalsOf(player)
    const cents = real - (player.role.countedMoney ?? 0)
    player.role.countedMoney = real
    if (cents <= 0) return
    count(player, 'payCents', cents)
    count(player, 'payYuan', cents / 100)
    countToday(player, 'payDays')
  },
})
